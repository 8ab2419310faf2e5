import type { Size } from '../../../kernel/base/PositionInfo'
import { pngUri } from './pngUri'

/** Keeps the aspect ratio, and at most as many pixels as the limit has. */
export function fitSizeToArea({ width, height }: Size, limit: Size = { width: 1920, height: 1080 }): Size {
  const area = limit.width * limit.height
  if (width * height <= area) return { width, height }
  const ratio = width / height
  const fittedHeight = Math.round(Math.sqrt(area / ratio))
  return { width: Math.round(fittedHeight * ratio), height: fittedHeight }
}

/** Takes what a canvas shows into the courseware. */
export async function canvasToBlobUri(canvas: HTMLCanvasElement) {
  const png = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve))
  if (!png) throw new Error('canvas生成Blob出错！')
  return pngUri(png)
}
