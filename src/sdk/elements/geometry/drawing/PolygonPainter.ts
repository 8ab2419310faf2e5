/*
 * Collects the vertices of a polygon, one for each click or drag, and paints the area and sides up
 * to the pointer. A release on the first vertex completes it once there are three.
 */
import { getPointDistance } from '../../../kernel/base/paperGeometry'
import type { Point } from '../../../kernel/base/PositionInfo'
import { getVertexAngle } from '../figures/geometryMath'
import { GeometryPainter } from './GeometryPainter'
import { drawSide, fillArea } from './pens'
import { directionOf } from './snapPoint'

export class PolygonPainter extends GeometryPainter {
  release(point: Point, hasMoved: boolean) {
    const [first] = this.keyPoints
    const isSet = this.isWaiting || hasMoved
    this.isWaiting = true
    if (!isSet) return false
    // The pointer snaps onto the first point itself.
    if (point === first) return this.keyPoints.length > 2
    if (this.isNewPoint(point)) this.keyPoints.push(point)
    return false
  }

  paint(context: CanvasRenderingContext2D, pointer: Point) {
    const points = [...this.keyPoints, pointer]
    fillArea(context, points)
    for (let index = 1; index < points.length; index++) drawSide(context, points[index - 1], points[index])

    // With vertices A and B set, the angle is the one at B between A and the pointer. With only A
    // set, `last` is undefined and the direction from A counts instead.
    const [previous, last] = this.keyPoints.slice(-2)
    const angle = last ? getVertexAngle(last, previous, pointer) : Math.abs(Math.round(directionOf(previous, pointer)))
    // A side without length has no angle yet.
    return { angle: angle || 0, length: getPointDistance(last ?? previous, pointer) }
  }
}
