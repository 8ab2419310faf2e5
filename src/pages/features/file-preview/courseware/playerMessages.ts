import type { PlayerMessage, PlayerRequest } from '@shared/playerMessages'
import type { FilePreviewVxData } from '@pages/files'

/** The player page in one of its other views. */
export const playerAddress = (view?: 'pictures' | 'insertion') => {
  const address = window.loadPathHelper!.getPath('VX_NOTE_IFRAME')!.loadPath
  return view ? `${address}&view=${view}` : address
}

/** Names the courseware to show. It is no secret, and some previews move on to another site before they hear it. */
export const showInPlayer = (frame: HTMLIFrameElement, courseware: FilePreviewVxData) =>
  frame.contentWindow?.postMessage({ type: 'extraState', data: courseware } satisfies PlayerRequest, '*')

/** Hears the page in the frame for as long as that is the page at `address`. */
export function onPlayerMessage(
  frame: HTMLIFrameElement,
  address: string,
  listener: (message: PlayerMessage) => void,
): () => void {
  const { origin } = new URL(address, location.href)
  const receive = (event: MessageEvent) => {
    if (event.source === frame.contentWindow && event.origin === origin && event.data) listener(event.data)
  }
  window.addEventListener('message', receive)
  return () => window.removeEventListener('message', receive)
}
