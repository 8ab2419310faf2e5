/*
 * Draws the pieces that the painters put together: sides with dots, a filled area and a circle
 * with its radius. Colours and line width are set on the context again by each piece that needs
 * them.
 */
import { getPointDistance } from '../../../kernel/base/paperGeometry'
import type { Point } from '../../../kernel/base/PositionInfo'

const COLOR = '#305AAE'
const AREA_COLOR = 'rgba(222,223,225,0.5)'

function drawSegment(context: CanvasRenderingContext2D, from: Point, to: Point) {
  context.strokeStyle = COLOR
  context.lineWidth = 2
  context.beginPath()
  context.moveTo(from.x, from.y)
  context.lineTo(to.x, to.y)
  context.stroke()
}

function drawDot(context: CanvasRenderingContext2D, { x, y }: Point, radius: number) {
  context.fillStyle = COLOR
  context.beginPath()
  context.arc(x, y, radius, 0, 2 * Math.PI)
  context.fill()
}

/** With its end points. */
export function drawSide(context: CanvasRenderingContext2D, from: Point, to: Point) {
  drawSegment(context, from, to)
  drawDot(context, from, 5)
  drawDot(context, to, 5)
}

export function fillArea(context: CanvasRenderingContext2D, points: readonly Point[]) {
  context.fillStyle = AREA_COLOR
  context.beginPath()
  // On an empty path the first `lineTo` only sets the start, and `fill` closes the outline by
  // itself.
  for (const { x, y } of points) context.lineTo(x, y)
  context.fill()
}

/** With its radius. */
export function drawCircle(context: CanvasRenderingContext2D, center: Point, onCircle: Point) {
  context.setLineDash([5, 10])
  drawSegment(context, center, onCircle)
  // Back to a solid line, else the outline and later sides would be dashed. The outline takes the
  // colour and width that `drawSegment` left.
  context.setLineDash([])
  context.beginPath()
  context.arc(center.x, center.y, getPointDistance(center, onCircle), 0, 2 * Math.PI)
  context.stroke()
  drawDot(context, center, 2.5)
  drawDot(context, onCircle, 2.5)
}
