import type { Point } from './geometry/Point'

/** What the eraser has swept: the outline of each of its steps, in the scene. */
export type ErasePath = Point[][]

/** The outline of the area that a rectangle sweeps on its way from one centre to the next: six of the eight corners. */
export function sweptOutline(from: Point, to: Point, { width, height }: { width: number; height: number }): Point[] {
  const [left, right] = from.x <= to.x ? [from, to] : [to, from]
  const x = width / 2
  /** From the centre to the far edge, seen from the other rectangle. */
  const y = left.y <= right.y ? height / 2 : -height / 2
  return [
    { x: left.x - x, y: left.y + y },
    { x: left.x - x, y: left.y - y },
    { x: left.x + x, y: left.y - y },
    { x: right.x + x, y: right.y - y },
    { x: right.x + x, y: right.y + y },
    { x: right.x - x, y: right.y + y },
  ]
}
