import { RectNibPathBuilder } from '../../kernel/base/RectNibPathBuilder'
import type { Point } from '../../model/PositionInfo'
import type { InkChunk, InkStyle, InkStyles } from './SketchpadModel'

const DEFAULT_STYLE: InkStyle = { color: '#FF1000', opacity: 1, strokeWidth: 3 }

const middle = (a: Point, b: Point): Point => ({ x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 })

function erase(
  context: CanvasRenderingContext2D,
  points: Point[],
  { width, height }: { width: number; height: number },
) {
  const nib = new RectNibPathBuilder()
  nib.setRect(width, height)
  for (const area of nib.getPath(points)) context.fill(new Path2D(area))
}

/** Curves from the middle of one stretch to the middle of the next round off the corners between them. */
function write(context: CanvasRenderingContext2D, points: Point[], from: number, isEnd: boolean) {
  context.beginPath()
  const start = from > 1 ? middle(points[from - 2], points[from - 1]) : points[0]
  context.moveTo(start.x, start.y)
  for (let index = Math.max(from, 1); index < points.length; index++) {
    const corner = points[index - 1]
    const { x, y } = middle(corner, points[index])
    context.quadraticCurveTo(corner.x, corner.y, x, y)
  }
  const last = points.at(-1)!
  if (isEnd) context.lineTo(last.x, last.y)
  context.stroke()
}

/**
 * Paints what a line has gained since its point number `from`. Painted in pieces or at once, a line looks the same.
 */
export function paintLine(
  context: CanvasRenderingContext2D,
  points: Point[],
  style: InkStyle = DEFAULT_STYLE,
  { from = 0, isEnd = true } = {},
) {
  context.save()
  context.globalCompositeOperation = style.globalCompositeOperation ?? 'source-over'
  context.globalAlpha = style.opacity || 1
  if (style.eraserSize) erase(context, points.slice(Math.max(from - 1, 0)), style.eraserSize)
  else {
    context.strokeStyle = style.color ?? ''
    context.lineWidth = style.strokeWidth ?? 0
    context.lineCap = context.lineJoin = 'round'
    write(context, points, from, isEnd)
  }
  context.restore()
}

/** Paints stored lines one over the other, as they were drawn. */
export function paintLines(
  context: CanvasRenderingContext2D,
  chunks: readonly InkChunk[],
  { lines, styles }: InkStyles,
) {
  let line: Point[] = []
  chunks.forEach(({ lId, points }, index) => {
    line.push(...points)
    if (chunks[index + 1]?.lId === lId) return
    paintLine(context, line, styles[lines[lId]])
    line = []
  })
}
