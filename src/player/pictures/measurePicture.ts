import type { PictureToShow } from '@sdk/play/public-api/showPictures'
import { crossOriginOf } from '@sdk/ui/crossOriginOf'

const patienceMs = 15_000
const lostSize = { w: 800, h: 600 }

const lostPicture = `data:image/svg+xml,${encodeURIComponent(`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${lostSize.w} ${lostSize.h}">
  <rect width="100%" height="100%" fill="#272727"/>
  <text x="50%" y="50%" fill="#c9cdd4" font-size="40" font-family="sans-serif" text-anchor="middle">图片无法显示</text>
</svg>`)}`

export const isLost = (source: string) => source === lostPicture

/** The picture with its size. One that can't be shown has a note in its place, so that the others keep theirs. */
export async function measurePicture(source: string): Promise<Exclude<PictureToShow, string>> {
  const image = new Image()
  const hasCome = new Promise<boolean>((resolve) => {
    image.onload = () => resolve(image.naturalWidth > 0 && image.naturalHeight > 0)
    image.onerror = () => resolve(false)
    setTimeout(resolve, patienceMs, false)
  })
  image.crossOrigin = crossOriginOf(source) ?? null
  image.src = source
  if (await hasCome) return { source, w: image.naturalWidth, h: image.naturalHeight }
  return { source: lostPicture, ...lostSize }
}
