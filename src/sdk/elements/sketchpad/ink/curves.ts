import type { Point } from '../../../kernel/base/PositionInfo'

/** A press without a move gets a length too, or its round ends would not show. */
export const DOT_LENGTH = 0.01

interface Curve {
  start: Point
  corner: Point
  end: Point
}

const middle = (a: Point, b: Point): Point => ({ x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 })

/**
 * What a line gains from its point number `from` on. Running from the middle of one stretch to the middle of the next
 * rounds off the corners between them; the last half stretch waits for the next point.
 */
export function curvesOf(points: readonly Point[], from: number): Curve[] {
  const curves: Curve[] = []
  let start = from > 1 ? middle(points[from - 2], points[from - 1]) : points[0]
  for (let index = Math.max(from, 1); index < points.length; index++) {
    const corner = points[index - 1]
    const end = middle(corner, points[index])
    curves.push({ start, corner, end })
    start = end
  }
  return curves
}
