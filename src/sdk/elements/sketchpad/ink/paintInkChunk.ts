import type { Point } from '../../../kernel/base/PositionInfo'
import { paintStamps } from './brushStamps'
import { curvesOf, DOT_LENGTH } from './curves'
import type { InkPaintType, InkStyle } from './inkRecords'
import { paintSoftLine } from './softPen'

export interface InkPiece {
  /** Of the whole line up to now. */
  allPoints: readonly Point[]
  /** The number of the first point that hasn't been painted yet. */
  from: number
  isEnd: boolean
  style: InkStyle
}

type Painter = (context: CanvasRenderingContext2D, piece: InkPiece) => void

function paintSmoothLine(context: CanvasRenderingContext2D, { allPoints, from }: InkPiece) {
  const curves = curvesOf(allPoints, from)
  if (curves.length === 0) return
  context.beginPath()
  context.moveTo(curves[0].start.x, curves[0].start.y)
  for (const { corner, end } of curves)
    context.quadraticCurveTo(corner.x + DOT_LENGTH, corner.y + DOT_LENGTH, end.x + DOT_LENGTH, end.y + DOT_LENGTH)
  context.stroke()
}

function paintStraightLine(context: CanvasRenderingContext2D, { allPoints, from }: InkPiece) {
  const [start, ...rest] = allPoints.slice(Math.max(from - 1, 0))
  context.beginPath()
  context.moveTo(start.x, start.y)
  for (const { x, y } of rest) context.lineTo(x + DOT_LENGTH, y)
  context.stroke()
}

/** The part of the eraser's width that its rounded edge takes up. */
const EDGE = 0.395

/** Wipes what the rectangle of the eraser sweeps between the points. */
function wipe(context: CanvasRenderingContext2D, { allPoints, from, style }: InkPiece) {
  const { width, height } = style.eraserSize!
  const edge = EDGE * width
  const [dx, dy] = [(width - edge) / 2, (height - edge) / 2]
  context.lineWidth = edge
  context.beginPath()
  for (let index = Math.max(from, 1); index < allPoints.length; index++) {
    const [a, b] = [allPoints[index - 1], allPoints[index]]
    const [left, right] = a.x <= b.x ? [a, b] : [b, a]
    const isFalling = left.y <= right.y
    const top = isFalling ? { x: left.x + dx, y: left.y - dy } : { x: right.x - dx, y: right.y - dy }
    const bottom = isFalling ? { x: right.x - dx, y: right.y + dy } : { x: left.x + dx, y: left.y + dy }
    // Clockwise every time, or the sweeps of a curve would cut holes into one another.
    context.moveTo(left.x - dx, left.y + dy)
    context.lineTo(left.x - dx, left.y - dy)
    context.lineTo(top.x, top.y)
    context.lineTo(right.x + dx, right.y - dy)
    context.lineTo(right.x + dx, right.y + dy)
    context.lineTo(bottom.x, bottom.y)
    context.closePath()
  }
  context.stroke()
  context.fill()
}

const painters: Record<InkPaintType, Painter> = {
  bezier: paintSmoothLine,
  line: paintStraightLine,
  soft: paintSoftLine,
  brush: paintStamps,
  rect: wipe,
}

/** Paints what a line has gained. */
export function paintInkChunk(context: CanvasRenderingContext2D, paintType: InkPaintType, piece: InkPiece) {
  const { color = '#000', strokeWidth, eraserSize, opacity, lineCap, lineJoin, globalCompositeOperation } = piece.style
  context.save()
  context.strokeStyle = context.fillStyle = color
  context.lineWidth = strokeWidth ?? eraserSize?.width ?? 3
  context.globalAlpha = opacity || 1
  context.lineCap = lineCap ?? 'round'
  context.lineJoin = lineJoin ?? 'round'
  context.globalCompositeOperation = globalCompositeOperation ?? 'source-over'
  painters[paintType](context, piece)
  context.restore()
}
