import type { FilePreviewVxData } from '@pages/files'

/** What the slide on show is, and where its courseware stands. */
export interface ShownSlide {
  slide: { curSlideId: string; slideIndex: number }
  activity: { containActivity: boolean; activityType?: string }
  vxpak: { vxpakId: string; version: string }
}

/** What the player page tells the window around it. */
export type PlayerHostMessage =
  | { type: 'onSlideChange'; data: ShownSlide }
  | { type: 'onSlideScaleChange'; data: { scale: number; width: number } }
  | { type: 'onPointerup' }
  | { type: 'onError'; data: string }
  /** The place of the picture that is seen alone, or nothing while all are. */
  | { type: 'onPictureChange'; data: number | undefined }
  | { type: 'exitDisplay' | 'minimize' }
  | { type: 'insertVx'; data: PictureToInsert[] }
  /** The number of the first page with the pictures, or why there is none. */
  | { type: 'onInsertEnd'; data: { page: number } | { problem: string } }

export interface PictureToInsert {
  source: string
  width: number
  height: number
  /** Degrees. */
  rotation: number
}

/** The player page in one of its other views. */
export const playerAddress = (view?: 'pictures' | 'insertion') => {
  const address = window.loadPathHelper!.getPath('VX_NOTE_IFRAME')!.loadPath
  return view ? `${address}&view=${view}` : address
}

/** Names the courseware to show. It is no secret, and some previews move on to another site before they hear it. */
export const showInPlayer = (frame: HTMLIFrameElement, courseware: FilePreviewVxData) =>
  frame.contentWindow?.postMessage({ type: 'extraState', data: courseware }, '*')

/** Hears the page in the frame for as long as that is the page at `address`. */
export function onPlayerMessage(
  frame: HTMLIFrameElement,
  address: string,
  listener: (message: PlayerHostMessage) => void,
): () => void {
  const { origin } = new URL(address, location.href)
  const receive = (event: MessageEvent) => {
    if (event.source === frame.contentWindow && event.origin === origin && event.data) listener(event.data)
  }
  window.addEventListener('message', receive)
  return () => window.removeEventListener('message', receive)
}
