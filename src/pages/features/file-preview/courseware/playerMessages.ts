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
