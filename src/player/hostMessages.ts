import type { SlideActivityInfo } from '@sdk/play/public-api/slideApi'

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

/** The page has an origin of its own, so messages name that of the window around it. */
export function postToHost(message: MessageToHost) {
  const hostOrigin = location.ancestorOrigins[0]
  if (hostOrigin) window.parent.postMessage(message, hostOrigin)
}

/** Hears "extraState", which names the courseware to show. */
export function onPackageRequest(callback: (request: unknown) => void): () => void {
  const handleMessage = ({ source, data }: MessageEvent) => {
    if (source === window.parent && data?.type === 'extraState') callback(data.data)
  }
  window.addEventListener('message', handleMessage)
  return () => window.removeEventListener('message', handleMessage)
}
