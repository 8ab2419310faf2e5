import type { Size } from '@pages/classroom'
import type { Rect } from '@pages/features/teaching/seating'

const [columns, rows] = [2, 2]
const gapPx = 20
export const gridMarginPx = 24
const bordersPx = 2
const pictureRatio = 1920 / 1080

/** One screen fills the display; several share it. */
export function cellSize(screens: number, display: Size): Size {
  if (screens <= 1) return display
  const share = (length: number, count: number) => (length - 2 * gridMarginPx - bordersPx - (count - 1) * gapPx) / count
  return { width: share(display.width, columns), height: share(display.height, rows) }
}

/** A student's picture, as large as it can be in the middle of a box. */
export function fitPicture(box: Size): Rect {
  const width = Math.round(Math.min(box.height * pictureRatio, box.width))
  const height = Math.round(Math.min(box.height, box.width / pictureRatio))
  return { width, height, position: { x: (box.width - width) / 2, y: (box.height - height) / 2 } }
}
