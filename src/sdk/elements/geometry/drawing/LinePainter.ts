/*
 * Collects the two end points of a line, by one drag or by two clicks, and paints the line up to
 * the pointer.
 */
import { getPointDistance } from '../../../kernel/base/paperGeometry'
import type { Point } from '../../../kernel/base/PositionInfo'
import { GeometryPainter } from './GeometryPainter'
import { drawSide } from './pens'
import { directionOf } from './snapPoint'

export class LinePainter extends GeometryPainter {
  release(point: Point, hasMoved: boolean) {
    const isComplete = (this.isWaiting || hasMoved) && this.isNewPoint(point)
    if (isComplete) this.keyPoints.push(point)
    this.isWaiting = true
    return isComplete
  }

  paint(context: CanvasRenderingContext2D, pointer: Point) {
    const [start] = this.keyPoints
    drawSide(context, start, pointer)
    return { angle: Math.abs(Math.round(directionOf(start, pointer))), length: getPointDistance(start, pointer) }
  }
}
