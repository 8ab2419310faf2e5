import { maxBy, minBy, range } from 'lodash-es'
import paper from '../../../kernel/base/paper'
import { getPointDistance } from '../../../kernel/base/paperGeometry'
import type { Point, Rect } from '../../../kernel/base/PositionInfo'
import { centerOf } from '../../../kernel/utils/rectangles'
import { radians2degree, rotatePoint } from '../../../kernel/utils/rotation'
import { at, type NodeBox } from '../lines/paths'

/** Start, first and second control point, and end of a relation line, from the centre of the root. */
export type RelationCurve = readonly Point[]

const ARROW_SIDE = 12

function bezierPointAt([start, control1, control2, end]: RelationCurve, t: number): Point {
  const rest = 1 - t
  const mix = (axis: 'x' | 'y') =>
    start[axis] * rest ** 3 +
    3 * control1[axis] * t * rest ** 2 +
    3 * control2[axis] * t ** 2 * rest +
    end[axis] * t ** 3
  return { x: mix('x'), y: mix('y') }
}

export const bezierMidpoint = (curve: RelationCurve): Point => bezierPointAt(curve, 0.5)

const samples = (curve: RelationCurve) => range(101).map((percent) => bezierPointAt(curve, percent / 100))

export const bezierMinX = (curve: RelationCurve): Point => minBy(samples(curve), 'x')!
export const bezierMaxX = (curve: RelationCurve): Point => maxBy(samples(curve), 'x')!
export const bezierMinY = (curve: RelationCurve): Point => minBy(samples(curve), 'y')!
export const bezierMaxY = (curve: RelationCurve): Point => maxBy(samples(curve), 'y')!

export function bezierPathString([start, control1, control2, end]: RelationCurve): string {
  return `M${at(start)} C${at(control1)}, ${at(control2)}, ${at(end)}`
}

/** The direction from one point to another. */
function angleDegrees(from: Point, to: Point): number {
  return radians2degree(Math.atan2(to.y - from.y, to.x - from.x))
}

/** What lies at the distance in the direction from the point. */
function pointAway(from: Point, degrees: number, distance: number): Point {
  return rotatePoint({ x: from.x + distance, y: from.y }, degrees, from)
}

/** A new line, as an arc from the box to the point. */
export function initialRelationCurve(box: Rect, end: Point): Point[] {
  const center = centerOf(box)
  const arm = getPointDistance(center, end) / 3
  const control1 = pointAway(center, angleDegrees(center, end) - 30, arm)
  const control2 = pointAway(end, angleDegrees(end, center) + 30, arm)
  const start = pathRectIntersection(bezierPathString([center, control1, control2, end]), box)
  return [start, control1, control2, end]
}

/** Where the path first crosses the outline of the box; the centre of the box when it never does. */
export function pathRectIntersection(path: string, box: Rect): Point {
  const outline = new paper.Path.Rectangle(new paper.Rectangle(box.x, box.y, box.width, box.height))
  const crossings = new paper.Path(path).getIntersections(outline)
  const first = minBy(crossings, 'offset')
  return first ? { x: first.point.x, y: first.point.y } : centerOf(box)
}

/** The triangle at the end of a line, as an SVG polygon has it. */
export function arrowheadPoints([, , control2, end]: RelationCurve): string {
  const backwards = angleDegrees(end, control2)
  const corners = [end, pointAway(end, backwards - 30, ARROW_SIDE), pointAway(end, backwards + 30, ARROW_SIDE)]
  return corners.map(at).join(', ')
}

/** The borders count. */
export function pointInRect({ x, y, width, height }: Rect, point: Point): boolean {
  return x <= point.x && point.x <= x + width && y <= point.y && point.y <= y + height
}

export function nodeRect({ left, top, contentWidth, contentHeight }: NodeBox): Rect {
  return { x: left, y: top, width: contentWidth, height: contentHeight }
}
