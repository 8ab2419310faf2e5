/*
 * Paints the cake and the chocolate pixel by pixel as PNG files when the module loads. Each
 * picture is a function from a position to a colour, in which the first test that fits decides.
 */
import { makePng, type Rgb } from '../png'
import type { ImageResource } from './slideElements'

function picture(id: string, size: ImageResource['size'], colorAt: (x: number, y: number) => Rgb): ImageResource {
  return { id, size, bytes: makePng(...size, colorAt), extension: '.png' }
}

const table: Rgb = [214, 178, 138]
const plate: Rgb = [246, 246, 244]

/** Cut into quarters, one of which is gone. */
export const cake = picture('cake', [800, 600], (x, y) => {
  const [dx, dy] = [x - 400, y - 300]
  const radius = Math.hypot(dx, dy)
  if (radius > 255) return table
  const isCut = Math.min(Math.abs(dx), Math.abs(dy)) < 4
  // y grows downwards, so the missing quarter is the upper right one.
  if (radius > 220 || isCut || (dx > 0 && dy < 0)) return plate
  // Absolute distances fold the quarters onto one another, which gives each remaining quarter a
  // cherry.
  const isCherry = Math.hypot(Math.abs(dx) - 105, Math.abs(dy) - 105) < 22
  if (isCherry) return [200, 42, 54]
  return radius > 195 ? [122, 76, 46] : [250, 226, 178]
})

/** Six pieces, one of which is gone. */
export const chocolate = picture('chocolate', [900, 600], (x, y) => {
  const [left, top] = [x - 75, y - 75]
  if (left < 0 || top < 0 || left >= 750 || top >= 450) return table
  // Three columns of 250 and two rows of 225.
  const [column, row] = [Math.floor(left / 250), Math.floor(top / 225)]
  if (column === 2 && row === 0) return table
  const toEdge = Math.min(left % 250, 250 - (left % 250), top % 225, 225 - (top % 225))
  if (toEdge < 6) return [66, 38, 22]
  return toEdge < 26 ? [104, 62, 38] : [126, 78, 50]
})
