import type { Size } from '../../../kernel/base/PositionInfo'
import { pngUri } from './pngUri'
import { redrawPicture } from './redrawPicture'

/** Keeps the aspect ratio, and at most as many pixels as the limit has. */
export function fitSizeToArea({ width, height }: Size, limit: Size = { width: 1920, height: 1080 }): Size {
  const area = limit.width * limit.height
  if (width * height <= area) return { width, height }
  const ratio = width / height
  const fittedHeight = Math.round(Math.sqrt(area / ratio))
  return { width: Math.round(fittedHeight * ratio), height: fittedHeight }
}

/** Takes the image into the courseware once more, at that size. */
export async function compressPicture(address: string, size: Size) {
  const { png } = await redrawPicture(address, { size })
  return pngUri(png)
}

/** Takes what a canvas shows into the courseware. */
export async function canvasToBlobUri(canvas: HTMLCanvasElement) {
  const png = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve))
  if (!png) throw new Error('canvas生成Blob出错！')
  return pngUri(png)
}
