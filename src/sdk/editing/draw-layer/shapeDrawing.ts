import type { Point } from '../../kernel/base/PositionInfo'
import type { DrawLayerOptions, DrawnLine, ShapeDrawingResult } from '../../kernel/ids/IDrawLayerService'

export const noLine: DrawnLine = { x1: 0, y1: 0, x2: 0, y2: 0, adjust: [] }
export const noDrawing: ShapeDrawingResult = { x: 0, y: 0, width: 0, height: 0, path: '', line: noLine }

/** What a drag has drawn so far. The start stays at the corner that the pointer left. */
export function drawnByDrag(
  start: Point,
  pointer: Point,
  {
    minWidth = 20,
    minHeight = 20,
    isPath,
    isLine,
    pathGenerator,
  }: Omit<DrawLayerOptions, 'onDrawingFinish' | 'endType'>,
  isSquare = false,
): ShapeDrawingResult {
  const dx = pointer.x - start.x
  const dy = isSquare ? dx : pointer.y - start.y
  const width = Math.max(minWidth, Math.abs(dx))
  const height = Math.max(minHeight, Math.abs(dy))
  return {
    x: Math.min(start.x, start.x + dx),
    y: Math.min(start.y, start.y + dy),
    width,
    height,
    path: (isPath && pathGenerator?.(width, height)) || '',
    line: isLine ? lineAcross(dx, dy, width, height) : noLine,
  }
}

/** A click draws a box of the usual size below and to the right of it. */
export function drawnByClick(
  { x, y }: Point,
  {
    defaultWidth: width = 100,
    defaultHeight: height = 100,
    pathGenerator,
  }: Omit<DrawLayerOptions, 'onDrawingFinish' | 'endType'>,
): ShapeDrawingResult {
  return { x, y, width, height, path: pathGenerator?.(width, height) ?? '', line: lineAcross(0, 0, width, height) }
}

/** From corner to corner, in the direction of the drag. */
function lineAcross(dx: number, dy: number, width: number, height: number): DrawnLine {
  const fromRight = dx < 0 ? 1 : 0
  const fromBottom = dy > 0 ? 0 : 1
  const adjust = [fromRight, fromBottom, 1 - fromRight, 1 - fromBottom]
  const [x1, y1, x2, y2] = adjust
  return { x1: x1 * width, y1: y1 * height, x2: x2 * width, y2: y2 * height, adjust }
}
