/*
 * Prepares the picture of a pattern brush: it is loaded, cut to the size limit and, if there is a
 * colour, recoloured pixel by pixel with its transparency kept as the shape.
 */
import type { PaintBrush } from './PaintBrush'

/** Larger pictures lose what lies beyond. */
const largestSide = 100

async function loadPicture({ url, image }: NonNullable<PaintBrush['brush']>) {
  const picture = image ?? new Image()
  if (!image && url) {
    // Set before the source, since a picture fetched without it from another origin would make
    // getImageData throw.
    picture.crossOrigin = 'anonymous'
    picture.src = url
  }
  await picture.decode()
  return picture
}

/**
 * 'rgba(255, 0, 0, 0.5)' gives [255, 0, 0, 0.5]; without a fourth number alpha is 1. Names and hex
 * colours throw.
 */
function parseColor(color: string): [red: number, green: number, blue: number, alpha: number] {
  const numbers = /^rgba?\(([\d.,]+)\)$/.exec(color.replace(/\s/g, ''))?.[1].split(',').map(Number)
  if (!numbers || numbers.length < 3)
    throw new Error(`A pattern can't have the colour “${color}”: use rgb() or rgba().`)
  const [red, green, blue, alpha = 1] = numbers
  return [red, green, blue, alpha]
}

/** The picture of a pattern brush in the brush's colour. Rejects when it doesn't load. */
export async function tintPicture(brush: NonNullable<PaintBrush['brush']>, color?: string) {
  const tint = color ? parseColor(color) : undefined
  const picture = await loadPicture(brush)
  const canvas = document.createElement('canvas')
  canvas.width = Math.min(picture.naturalWidth, largestSide)
  canvas.height = Math.min(picture.naturalHeight, largestSide)
  const context = canvas.getContext('2d')!
  context.drawImage(picture, 0, 0)
  if (!tint) return canvas

  const pixels = context.getImageData(0, 0, canvas.width, canvas.height)
  const [red, green, blue, alpha] = tint
  // Transparencies multiply: a pixel's 200 with a tint's 0.5 becomes 100.
  for (let i = 0; i < pixels.data.length; i += 4) pixels.data.set([red, green, blue, pixels.data[i + 3] * alpha], i)
  context.putImageData(pixels, 0, 0)
  return canvas
}
