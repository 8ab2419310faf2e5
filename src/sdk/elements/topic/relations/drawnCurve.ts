import { centerOf } from '../../../kernel/utils/rectangles'
import type { Point, Rect } from '../../../model/PositionInfo'
import { polyline } from '../lines/paths'
import { pathRectIntersection, type RelationCurve } from './relationGeometry'

/**
 * A relation line with its ends on the edges of the boxes that it joins, on the way to the control points. An end without
 * a box stays where it is.
 */
export function drawnCurve([start, control1, control2, end]: RelationCurve, startBox?: Rect, endBox?: Rect): Point[] {
  return [snap(start, control1, startBox), control1, control2, snap(end, control2, endBox)]
}

function snap(end: Point, control: Point, box?: Rect): Point {
  return box ? pathRectIntersection(polyline(centerOf(box), control), box) : end
}
