/*
 * Does the arithmetic of upright boxes, for bounds and for quick tests of overlap. An empty box is
 * inside out, from Infinity to -Infinity, so that the first point or box put into it replaces
 * every side.
 */
import type { Point } from './Point'

export interface Box {
  left: number
  top: number
  right: number
  bottom: number
}

const emptyBox = (): Box => ({ left: Infinity, top: Infinity, right: -Infinity, bottom: -Infinity })

export function boxAround(points: Iterable<Point>): Box {
  const box = emptyBox()
  for (const { x, y } of points) {
    // No "else" here: the first point has to set both left and right.
    if (x < box.left) box.left = x
    if (x > box.right) box.right = x
    if (y < box.top) box.top = y
    if (y > box.bottom) box.bottom = y
  }
  return box
}

export const growBox = ({ left, top, right, bottom }: Box, by: number): Box => ({
  left: left - by,
  top: top - by,
  right: right + by,
  bottom: bottom + by,
})

/** Without boxes the answer holds nothing: its width and height are negative. */
export function joinBoxes(boxes: Iterable<Box>): Box {
  const joined = emptyBox()
  for (const { left, top, right, bottom } of boxes) {
    joined.left = Math.min(joined.left, left)
    joined.top = Math.min(joined.top, top)
    joined.right = Math.max(joined.right, right)
    joined.bottom = Math.max(joined.bottom, bottom)
  }
  return joined
}

/**
 * Boxes that only touch meet as well. An empty box meets no finite one, as Infinity <= right is
 * false.
 */
export const boxesMeet = (a: Box, b: Box) =>
  a.left <= b.right && b.left <= a.right && a.top <= b.bottom && b.top <= a.bottom
