import type { PlanarFrame } from './planarFrame'

/**
 * Results before clamping run from -277 to 533. One table per colour holds the clamped value at its place in the pixel,
 * which is far cheaper than clamping and joining each result.
 */
const tableStart = 512
const clampTable = (shift: number, alpha = 0) =>
  Int32Array.from({ length: 1280 }, (_, index) => (Math.min(255, Math.max(0, index - tableStart)) << shift) | alpha)
// Little-endian, like every machine that runs a browser: red is the lowest byte.
const red = clampTable(0, 0xff << 24)
const green = clampTable(8)
const blue = clampTable(16)
const bias = tableStart << 8

/** Writes one RGBA number per pixel, row after row. Integer form of BT.601 in studio range. */
export function convertToRgba({ format, y, u, v }: PlanarFrame, pixels: Int32Array) {
  const { width, height, chromaWidth, chromaHeight } = format
  const xShift = shiftOf(width / chromaWidth)
  const yShift = shiftOf(height / chromaHeight)
  if (xShift === 1 && yShift === 1) return convertBlocks(width, height, y, u, v, pixels)

  for (let row = 0, pixel = 0; row < height; row++) {
    for (let column = 0; column < width; column++, pixel++) {
      const cb = u.bytes[(row >> yShift) * u.stride + (column >> xShift)]
      const cr = v.bytes[(row >> yShift) * v.stride + (column >> xShift)]
      const luma = 298 * y.bytes[row * y.stride + column] + bias
      pixels[pixel] =
        red[(luma + 409 * cr - 57088) >> 8] |
        green[(luma - 100 * cb - 208 * cr + 34816) >> 8] |
        blue[(luma + 516 * cb - 70912) >> 8]
    }
  }
}

/** The usual case, half the chroma in both directions: each chroma sample is read once for its four pixels. */
function convertBlocks(
  width: number,
  height: number,
  { bytes: luma, stride }: PlanarFrame['y'],
  u: PlanarFrame['u'],
  v: PlanarFrame['v'],
  pixels: Int32Array,
) {
  const [cbs, crs] = [u.bytes, v.bytes]
  for (let row = 0; row < height; row += 2) {
    let cbAt = (row >> 1) * u.stride
    let crAt = (row >> 1) * v.stride
    let upper = row * stride
    let lower = upper + stride
    let upperPixel = row * width
    let lowerPixel = upperPixel + width
    for (const end = upperPixel + width; upperPixel < end; upperPixel += 2, lowerPixel += 2, upper += 2, lower += 2) {
      const cb = cbs[cbAt++]
      const cr = crs[crAt++]
      const r = 409 * cr - 57088 + bias
      const g = 34816 - 100 * cb - 208 * cr + bias
      const b = 516 * cb - 70912 + bias
      let l = 298 * luma[upper]
      pixels[upperPixel] = red[(l + r) >> 8] | green[(l + g) >> 8] | blue[(l + b) >> 8]
      l = 298 * luma[upper + 1]
      pixels[upperPixel + 1] = red[(l + r) >> 8] | green[(l + g) >> 8] | blue[(l + b) >> 8]
      l = 298 * luma[lower]
      pixels[lowerPixel] = red[(l + r) >> 8] | green[(l + g) >> 8] | blue[(l + b) >> 8]
      l = 298 * luma[lower + 1]
      pixels[lowerPixel + 1] = red[(l + r) >> 8] | green[(l + g) >> 8] | blue[(l + b) >> 8]
    }
  }
}

function shiftOf(ratio: number) {
  const shift = Math.log2(ratio)
  if (Number.isInteger(shift) && shift >= 0) return shift
  throw new Error(`chroma plane dimensions must be power of 2 ratio to luma plane dimensions; got ${ratio}`)
}
