import { getPointDistance } from '../../../kernel/base/paperGeometry'
import type { Point } from '../../../kernel/base/PositionInfo'
import { radians2degree, rotatePoint } from '../../../kernel/utils/rotation'
import { subtract } from '../figures/geometryMath'

/** Slide units. */
const FIRST_POINT_REACH = 10
const SNAP_DEGREES = 2

/** From -180 to 180, clockwise from the right. */
export const directionOf = (from: Point, to: Point) => radians2degree(Math.atan2(to.y - from.y, to.x - from.x))

/**
 * Where the pointer means to be: on the first point of the figure, which is given back itself, or at a right angle or
 * in line with the side before.
 */
export function snapPoint(point: Point, keyPoints: readonly Point[]): Point {
  const [first] = keyPoints
  if (!first) return point
  if (getPointDistance(point, first) < FIRST_POINT_REACH) return first

  const last = keyPoints.at(-1)!
  const previous = keyPoints.at(-2) ?? subtract(last, { x: 10, y: 0 })
  const side = directionOf(last, previous)
  const direction = directionOf(last, point)
  for (const target of [0, 90, 180, 270, 360]) {
    const missing = target - Math.abs(side - direction)
    if (Math.abs(missing) <= SNAP_DEGREES) return rotatePoint(point, side < direction ? missing : -missing, last)
  }
  return point
}
