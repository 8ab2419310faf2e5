import type { Point, Rect, Size } from '../../kernel/base/PositionInfo'
import { RectNibPathBuilder } from '../../kernel/base/RectNibPathBuilder'
import { rotatePoint } from '../../kernel/utils/rotation'

/** In slide units. */
export const eraserSize: Size = { width: 38, height: 57 }

const nib = new RectNibPathBuilder()
nib.setRect(eraserSize.width, eraserSize.height)

/** The point as it lies to the element before that is turned. */
function turnBack(point: Point, { x, y, width, height }: Rect, rotation: number): Point {
  return rotatePoint(point, -rotation, { x: x + width / 2, y: y + height / 2 })
}

/** The pointer counts as the eraser's top left corner here, though it is the middle of what is erased. */
export function isEraserInBox(point: Point, box: Rect, rotation: number): boolean {
  const { x, y } = turnBack(point, box, rotation)
  return (
    x + eraserSize.width > box.x && x < box.x + box.width && y + eraserSize.height > box.y && y < box.y + box.height
  )
}

/** What the eraser sweeps between the points, in the frame of the element. The eraser stays upright on the slide. */
export function eraserPath(points: readonly Point[], box: Rect, rotation: number): string {
  if (points.length === 0) return ''
  const corners = Object.values(nib.get4Points(rotation))
  const swept = points.flatMap((point) => {
    const { x, y } = turnBack(point, box, rotation)
    const [left, top] = [Math.round(x - box.x), Math.round(y - box.y)]
    return corners.map((corner) => ({ x: toTenth(left + corner.x), y: toTenth(top + corner.y) }))
  })
  return ` M${outlineOf(swept)
    .map(({ x, y }) => `${x} ${y}`)
    .join(' L')}Z`
}

const toTenth = (value: number) => Math.round(value * 10) / 10

/**
 * The convex outline around the points, clockwise. A whole lesson's strokes make up one path, so each part of it must
 * have as few corners as possible.
 */
function outlineOf(points: readonly Point[]): Point[] {
  const sorted = points.toSorted((a, b) => a.x - b.x || a.y - b.y)
  const side = (from: readonly Point[]) => {
    const corners: Point[] = []
    for (const point of from) {
      while (corners.length > 1 && turnsLeft(corners.at(-2)!, corners.at(-1)!, point)) corners.pop()
      corners.push(point)
    }
    return corners.slice(0, -1)
  }
  return [...side(sorted), ...side(sorted.toReversed())]
}

/** Or goes straight on. */
function turnsLeft(a: Point, b: Point, c: Point): boolean {
  return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x) <= 0
}
