import type { SlideActivityInfo } from '@sdk/play/public-api/slideApi'
import type { InsertedPictureLayout } from '@sdk/elements/picture/display-mode/pictureDisplayTools'

/** What the preview around this page hears. */
export type MessageToHost =
  | {
      type: 'onSlideChange'
      data: {
        slide: { curSlideId: string; slideIndex: number }
        activity: SlideActivityInfo
        vxpak: { vxpakId: string; version: string | number | null }
      }
    }
  | { type: 'onSlideScaleChange'; data: { scale: number; width: number; height: number } }
  | { type: 'onPointerup' }
  | { type: 'onError'; data: string }
  /** Of the pictures on show: the place of the one that is seen alone, or nothing while all are. */
  | { type: 'onPictureChange'; data: number | undefined }
  | { type: 'exitDisplay' | 'minimize' }
  | { type: 'insertVx'; data: InsertedPictureLayout[] }
  /** How the pictures got into the courseware: the number of their first page, or why they didn't. */
  | { type: 'onInsertEnd'; data: { page: number } | { problem: string } }

/** The page has an origin of its own, so messages name that of the window around it. */
export function postToHost(message: MessageToHost) {
  const hostOrigin = location.ancestorOrigins[0]
  if (hostOrigin) window.parent.postMessage(message, hostOrigin)
}

/** Hears one kind of message from the window around this page. "extraState" names the courseware to show. */
export function onHostMessage(type: 'extraState' | 'pictures' | 'insertion', callback: (data: unknown) => void) {
  const handleMessage = ({ source, data }: MessageEvent) => {
    if (source === window.parent && data?.type === type) callback(data.data)
  }
  window.addEventListener('message', handleMessage)
  return () => window.removeEventListener('message', handleMessage)
}
