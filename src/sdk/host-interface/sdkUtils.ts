// For code outside of the SDK. Inside it, import the file itself: a list like this one leads to import cycles.
import { FeMonitor } from '../kernel/monitor/feMonitor'

export { addEvent, bindEvents, removeEvent } from '../kernel/utils/bindEvents'
export { addKeyBoardEvent } from '../core/stage/addKeyBoardEvent'
export { adaptContext, isSupportWebgl2 } from '../kernel/utils/canvasContext'
export { ahexFormat, convertToRgba, getGrayLevel, normalizeColor } from '../kernel/utils/colors'
export { audioHackManager } from '../kernel/media/audioHackManager'
export { b64toBlob, checkWebPSupport, compressImage, convertToPng, getImageWH } from '../kernel/utils/pictures'
export { imageUrl2Base64, readImgUrlAsync } from '../kernel/utils/pictures'
export { Cache } from '../kernel/utils/Cache'
export { changeArrayOrder } from '../kernel/utils/changeArrayOrder'
export { checkTouchEvent, isGestureChangeEvent, isMobileTouchEvent } from '../kernel/utils/touchEvents'
export { commandOrCtrlKey } from '../kernel/utils/commandOrCtrlKey'
export { ctrlOrCommandKeydown, ctrlOrOptionKeydown, shiftKeydown } from '../kernel/utils/modifierKeys'
export { FileDownload } from '../kernel/utils/FileDownload'
export { formatTime } from '../kernel/utils/formatTime'
export {
  generatePathString,
  getElementRectAfterRotate,
  getElementsBoundingClientRect,
} from '../kernel/utils/rectangles'
export { getBlobFromUrl, imageUrl2Blob } from '../kernel/utils/fetchBlob'
export { getEventPoint, getEventPointPage } from '../kernel/utils/eventPoints'
export { getExtensionByPath, isBlobUrl, isHttpUrl } from '../kernel/utils/addresses'
export { getHashFromBlob, md5 } from '../kernel/utils/md5'
export { getIntersect } from '../kernel/utils/getIntersect'
export { getRequestBaseURL } from '../courseware/requests/coursewareRequest'
export { imitateDblClick } from '../kernel/utils/imitateDblClick'
export { initMediaHack } from '../kernel/media/initMediaHack'
export { initPlayShortcuts } from '../play/initPlayShortcuts'
export { isMacChromeTwoFingerZoom } from '../kernel/utils/isMacChromeTwoFingerZoom'
export { isNeedSymmetricPath } from '../kernel/utils/isNeedSymmetricPath'
export { keydownToEnterEdit } from '../kernel/utils/keydownToEnterEdit'
export { mapToObject, origin } from '../kernel/utils/plainValues'
export { mediaInsertOptions } from '../kernel/media/mediaInsertOptions'
export { MQInit } from '../ui/MQInit'
export { OptionMode } from '../kernel/media/OptionMode'
export { os } from '../kernel/utils/os'
export { pound2FormulaPx } from '../kernel/utils/pound2FormulaPx'
export * from '../kernel/utils/rotation'
export { Sign } from '../courseware/requests/signature'
export { uuid } from '../kernel/utils/uuid'

/** Hosts mark what they report with a version. */
export const feMonitor = new FeMonitor(true)
