import {
  bookmarkSimplePath,
  cameraPath,
  caretLeftBoldPath,
  caretRightBoldPath,
  cornersInPath,
  cornersOutPath,
  minusCircleFillPath,
  pauseFillPath,
  playFillPath,
  speakerHighPath,
  speakerXPath,
} from '@shared/iconPaths'
import { icon } from '../../../ui/icons'

export const PlayIcon = icon(playFillPath)
export const PauseIcon = icon(pauseFillPath)
export const SoundIcon = icon(speakerHighPath)
export const MutedIcon = icon(speakerXPath)
export const MarkIcon = icon(bookmarkSimplePath)
export const CaptureIcon = icon(cameraPath)
export const EnterFullscreenIcon = icon(cornersOutPath)
export const LeaveFullscreenIcon = icon(cornersInPath)
export const ExpandIcon = icon(caretRightBoldPath)
export const CollapseIcon = icon(caretLeftBoldPath)
export const RemoveIcon = icon(minusCircleFillPath)
