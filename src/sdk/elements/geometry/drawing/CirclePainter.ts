/*
 * Collects the centre and one point on the outline of a circle, by a drag or by clicks, and paints
 * the circle up to the pointer.
 */
import { getPointDistance } from '../../../kernel/base/paperGeometry'
import type { Point } from '../../../kernel/base/PositionInfo'
import { GeometryPainter } from './GeometryPainter'
import { drawCircle } from './pens'

/** Of a circle that is made by a single click, slide units. */
const DEFAULT_RADIUS = 100

export class CirclePainter extends GeometryPainter {
  constructor(private isMadeByClick: boolean) {
    super()
  }

  release(point: Point, hasMoved: boolean) {
    // A first click without movement only sets the centre. With `isMadeByClick` it completes the
    // circle at once: a click at (300, 200) adds (300, 300), which gives radius 100.
    const isOnCircle = (this.isWaiting || hasMoved) && this.isNewPoint(point)
    this.isWaiting = true
    if (isOnCircle) this.keyPoints.push(point)
    else if (this.isMadeByClick) this.keyPoints.push({ x: point.x, y: point.y + DEFAULT_RADIUS })
    return this.keyPoints.length > 1
  }

  paint(context: CanvasRenderingContext2D, pointer: Point) {
    const [center] = this.keyPoints
    drawCircle(context, center, pointer)
    return { radius: getPointDistance(center, pointer) }
  }
}
