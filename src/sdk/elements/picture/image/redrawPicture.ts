import type { Rect, Size } from '../../../kernel/base/PositionInfo'
import { getBlobFromUrl } from '../../../kernel/utils/fetchBlob'
import { convertToPng } from '../../../kernel/utils/pictures'

export interface Redraw {
  /** What to keep of the image, in its pixels. All of it by default. */
  part?: Rect
  /** Of the result; that of the part by default. */
  size?: Size
  /** Path data in pixels of the part. Only what lies inside all of them is drawn. */
  clipPaths?: string[]
  isMirrored?: boolean
}

export interface RedrawOrder {
  image: ImageBitmap
  part: Rect
  size: Size
  clipPaths: string[]
  isMirrored: boolean
}

export type RedrawResult = { png: Blob } | { error: string }

/** Canvases have whole pixels, and one at least. */
const wholePixels = ({ width, height }: Size): Size => ({
  width: Math.max(1, Math.round(width)),
  height: Math.max(1, Math.round(height)),
})

/** Bitmaps can't be made of drawings directly. */
async function decode(blob: Blob): Promise<ImageBitmap> {
  return createImageBitmap(blob.type.startsWith('image/svg') ? await convertToPng(blob) : blob)
}

/** Reads the image and draws it anew as a PNG. Large photos take seconds, so all the work is done off the page. */
export async function redrawPicture(
  address: string,
  { part, size, clipPaths = [], isMirrored = false }: Redraw = {},
): Promise<{ png: Blob; imageSize: Size }> {
  const { blob } = await getBlobFromUrl(address, false)
  const image = await decode(blob)
  const imageSize = { width: image.width, height: image.height }
  const kept = part ?? { x: 0, y: 0, ...imageSize }
  const order: RedrawOrder = { image, part: kept, size: wholePixels(size ?? kept), clipPaths, isMirrored }
  return { png: await draw(order), imageSize }
}

function draw(order: RedrawOrder): Promise<Blob> {
  const worker = new Worker(new URL('./redrawPicture.worker.ts', import.meta.url), { type: 'module' })
  return new Promise<Blob>((resolve, reject) => {
    worker.addEventListener('message', ({ data }: MessageEvent<RedrawResult>) => {
      if ('png' in data) resolve(data.png)
      else reject(new Error(data.error))
    })
    worker.addEventListener('error', ({ message }) => reject(new Error(message || 'The drawing worker did not start.')))
    worker.postMessage(order, [order.image])
  }).finally(() => worker.terminate())
}
