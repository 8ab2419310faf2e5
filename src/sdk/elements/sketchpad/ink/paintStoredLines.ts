import type { Point } from '../../../kernel/base/PositionInfo'
import { isBrushLoaded, loadBrush } from './brushStamps'
import type { InkChunk, InkPaintType, InkStyle, InkStyles } from './inkRecords'
import { InkStroke } from './InkStroke'
import { paintInkChunk } from './paintInkChunk'

const DEFAULT_STYLE: InkStyle = { color: '#FF1000', opacity: 1, strokeWidth: 3 }

/** What a line is painted with, where the sketchpad's own pen is of `sketchpadPaintType`. */
export function paintTypeOf({ eraserSize, brushStyles }: InkStyle, sketchpadPaintType: InkPaintType): InkPaintType {
  if (eraserSize) return eraserSize.shape === 'rect' ? 'rect' : 'bezier'
  return brushStyles ? 'brush' : sketchpadPaintType
}

/** Paints the lines one over the other, as they were drawn. */
export function paintStoredLines(
  context: CanvasRenderingContext2D,
  chunks: readonly InkChunk[],
  { lines, styles }: InkStyles,
  sketchpadPaintType: InkPaintType,
) {
  let points: Point[] = []
  chunks.forEach(({ lId, points: more }, index) => {
    points.push(...more)
    if (chunks[index + 1]?.lId === lId) return
    paintLine(context, points, styles[lines[lId]] ?? DEFAULT_STYLE, sketchpadPaintType)
    points = []
  })
}

function paintLine(
  context: CanvasRenderingContext2D,
  points: Point[],
  style: InkStyle,
  sketchpadPaintType: InkPaintType,
) {
  const paintType = paintTypeOf(style, sketchpadPaintType)
  if ((style.opacity || 1) === 1 || paintType === 'soft') {
    paintInkChunk(context, paintType, { allPoints: points, from: 0, isEnd: true, style })
    return
  }
  // The pieces of a translucent line darken one another where they meet.
  const stroke = new InkStroke(style, paintType)
  points.forEach((point, index) => stroke.add(context, point, index === points.length - 1))
}

/** Resolves when every brush that can be loaded is there; gives nothing when there is nothing to wait for. */
export function loadBrushes({ styles }: InkStyles) {
  const missing = Object.values(styles).flatMap(({ brushStyles }) =>
    brushStyles && !isBrushLoaded(brushStyles) ? loadBrush(brushStyles) : [],
  )
  return missing.length > 0 ? Promise.allSettled(missing) : undefined
}
