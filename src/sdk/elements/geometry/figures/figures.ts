/*
 * Answers for any stored figure which angles it has, which points can carry a label and what its
 * outline is, choosing by type between circles, lines and polygons.
 */
import type { StoredPoint } from '../../../model/ElementData'
import { type Angle, type Geometry, GeometryType } from '../records/geometryRecords'
import { getArcAngle, getArcEnds, getPolygonAngles, radiusOf } from './geometryMath'

export const isCircle = ({ type }: Geometry) => type === GeometryType.Ellipse || type === GeometryType.Arc
export const isLine = ({ type }: Geometry) => type === GeometryType.Line

export function figureAngles(figure: Geometry): Angle[] {
  if (isCircle(figure)) return [getArcAngle(figure)]
  return figure.type === GeometryType.Polygon ? getPolygonAngles(figure.points) : []
}

/** The points that can be labelled: of a circle only the centre. */
export const labelledPoints = (figure: Geometry): StoredPoint[] =>
  isCircle(figure) ? figure.points.slice(0, 1) : figure.points

/** The outline as path data. */
export function figurePath(figure: Geometry): string {
  const { points, angleOfEllipse } = figure
  if (!isCircle(figure)) {
    // Three points of a polygon give `M0,0L10,0L10,5Z`; a line stays open.
    const path = `M${points.map(({ x, y }) => `${x},${y}`).join('L')}`
    return isLine(figure) ? path : `${path}Z`
  }
  const [{ x, y }] = points
  const radius = radiusOf(figure)
  const arcTo = (endX: number, endY: number, isLarge: boolean) =>
    `A${radius},${radius} 0 ${isLarge ? 1 : 0} 1 ${endX},${endY}`
  // An arc that ends where it starts draws nothing, so a whole circle is made of two halves, from
  // the top to the bottom and back.
  if (angleOfEllipse === 360) return `M${x},${y - radius}${arcTo(x, y + radius, false)}${arcTo(x, y - radius, false)}Z`
  const [start, end] = getArcEnds(figure)
  // A sector runs from the centre to the start, clockwise along the arc and back. At 270 degrees
  // the large arc is chosen, at 90 the small one.
  return `M${x},${y}L${start.x},${start.y}${arcTo(end.x, end.y, angleOfEllipse > 180)}Z`
}
