import paper from '../../kernel/base/paper'
import type { Point } from '../../model/PositionInfo'

/** An outline given as path data, turned about a point. */
export function rotatedPath(pathData: string, degrees: number, center: Point) {
  const path = new paper.CompoundPath(pathData)
  path.rotate(degrees, new paper.Point(center.x, center.y))
  return path
}

export function isPointInRotatedPath({ x, y }: Point, pathData: string, degrees: number, center: Point): boolean {
  return rotatedPath(pathData, degrees, center).contains(new paper.Point(x, y))
}
