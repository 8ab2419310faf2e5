import type { Size } from '../kernel/base/PositionInfo'
import { loadImage } from '../kernel/utils/pictures'

/** More than any screen shows of a photo, also when it is enlarged. */
const MOST_PIXELS = 24_000_000

export interface ReadPicture extends Size {
  file: File
  source: string
}

/** Nothing for a file that the page can't show. */
export async function readPicture(file: File): Promise<ReadPicture | undefined> {
  const source = URL.createObjectURL(file)
  const image = await loadImage(source).catch(() => undefined)
  if (!image) return undefined
  const { width, height } = image
  const smaller = await withoutExcess(file, image)
  return { file: smaller, source: smaller === file ? source : URL.createObjectURL(smaller), width, height }
}

/** Photos of a hundred megapixels would hold up each slide that shows them, and the list of slides. */
async function withoutExcess(file: File, image: HTMLImageElement): Promise<File> {
  const { naturalWidth, naturalHeight } = image
  const scale = Math.sqrt(MOST_PIXELS / (naturalWidth * naturalHeight))
  if (scale >= 1 || file.type !== 'image/jpeg') return file
  const canvas = new OffscreenCanvas(Math.round(naturalWidth * scale), Math.round(naturalHeight * scale))
  const context = canvas.getContext('2d')!
  context.imageSmoothingQuality = 'high'
  context.drawImage(image, 0, 0, canvas.width, canvas.height)
  return new File([await canvas.convertToBlob({ type: file.type, quality: 0.92 })], file.name, { type: file.type })
}
