import { type Box, boxAround } from '../geometry/Box'
import type { Curve } from '../geometry/Curve'
import type { Point } from '../geometry/Point'

/** A convex area as the lines around it: a point is inside when x·nx + y·ny ≤ reach holds for each. */
export interface ConvexArea {
  edges: { nx: number; ny: number; reach: number }[]
  box: Box
}

const turn = (a: Point, b: Point, c: Point) => (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x)

/** The corners of the smallest convex area around points, so that the area always lies to the left of its edges. */
function hullOf(points: Point[]): Point[] {
  const sorted = points.toSorted((a, b) => a.x - b.x || a.y - b.y)
  const halfOf = (line: Point[]) => {
    const half: Point[] = []
    for (const point of line) {
      while (half.length > 1 && turn(half.at(-2)!, half.at(-1)!, point) <= 0) half.pop()
      half.push(point)
    }
    return half.slice(0, -1)
  }
  return [...halfOf(sorted), ...halfOf(sorted.toReversed())]
}

export function convexArea(points: Point[]): ConvexArea {
  const hull = hullOf(points)
  const edges = hull.map((from, index) => {
    const to = hull[(index + 1) % hull.length]
    const length = Math.hypot(to.x - from.x, to.y - from.y)
    const [nx, ny] = [(to.y - from.y) / length, (from.x - to.x) / length]
    return { nx, ny, reach: nx * from.x + ny * from.y }
  })
  return { edges, box: boxAround(hull) }
}

export const isInside = ({ edges }: ConvexArea, { x, y }: Point, margin: number) =>
  edges.every(({ nx, ny, reach }) => x * nx + y * ny <= reach + margin)

/** Where on a curve, between 0 and 1, it crosses the lines around the area. */
export function crossings({ from, control, to }: Curve, { edges }: ConvexArea, margin: number): number[] {
  const found: number[] = []
  for (const { nx, ny, reach } of edges) {
    const first = from.x * nx + from.y * ny - reach - margin
    const last = to.x * nx + to.y * ny - reach - margin
    if (!control) {
      if (first * last < 0) found.push(first / (first - last))
      continue
    }
    const middle = control.x * nx + control.y * ny - reach - margin
    // The distance to the line is at² + bt + first.
    const a = first - 2 * middle + last
    const b = 2 * (middle - first)
    const root = Math.sqrt(b * b - 4 * a * first)
    // This form of the solution also holds for a curve that is almost straight.
    const q = -(b + (b < 0 ? -root : root)) / 2
    for (const t of [q / a, first / q]) if (t > 0 && t < 1) found.push(t)
  }
  return found
}
