import { RectNibPathBuilder } from '../../kernel/base/RectNibPathBuilder'
import { rotatePoint } from '../../kernel/utils/rotation'
import type { Point, Rect, Size } from '../../model/PositionInfo'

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
  const inElement = points.map((point) => {
    const { x, y } = turnBack(point, box, rotation)
    return { x: Math.round(x - box.x), y: Math.round(y - box.y) }
  })
  return nib
    .getPath(inElement, rotation)
    .map((path) => ` ${path}`)
    .join('')
}
