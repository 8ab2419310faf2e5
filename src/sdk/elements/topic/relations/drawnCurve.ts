import type { Point, Rect } from '../../../kernel/base/PositionInfo'
import { centerOf } from '../../../kernel/utils/rectangles'
import { polyline } from '../lines/paths'
import { pathRectIntersection, pointInRect, type RelationCurve } from './relationGeometry'

/**
 * A relation line with its ends on the edges of the boxes that it joins, on the way to the control points. An end without
 * a box stays where it is.
 */
export function drawnCurve([start, control1, control2, end]: RelationCurve, startBox?: Rect, endBox?: Rect): Point[] {
  return [snap(start, startBox, control1, end), control1, control2, snap(end, endBox, control2, start)]
}

/** A large box may hold the nearest of the points to which the line leads. */
function snap(end: Point, box: Rect | undefined, ...ahead: Point[]): Point {
  if (!box) return end
  const target = ahead.find((point) => !pointInRect(box, point)) ?? end
  return pathRectIntersection(polyline(centerOf(box), target), box)
}
