import type { Point, Rect } from '../../kernel/base/PositionInfo'
import { HandlePosition } from '../../kernel/ids/IWidgetService'

/** Neither side of the box gets shorter than this, in slide units. */
const SHORTEST_SIDE = 0.01

/** How much a box grows when its corner follows the pointer. It keeps its form, and the opposite corner its place. */
function scaleOf({ x, y, width, height }: Rect, isLeft: boolean, isTop: boolean, pointer: Point) {
  // In very narrow boxes the height says more about what the user wants.
  const followsWidth = width / height > 0.01
  const length = followsWidth ? width : height
  if (length === 0) return 1
  const wantedWidth = isLeft ? x + width - pointer.x : pointer.x - x
  const wantedHeight = isTop ? y + height - pointer.y : pointer.y - y
  const otherSide = followsWidth ? height : width
  return Math.max((followsWidth ? wantedWidth : wantedHeight) / length, SHORTEST_SIDE / (otherSide || length))
}

/** What becomes of a box, and of the elements in it, when one of its corners is dragged to a point of the slide. */
export function resizeSelection<Element extends Rect>(
  elements: Element[],
  box: Rect,
  handle: HandlePosition,
  pointer: Point,
): { elements: Element[]; range: Rect } {
  const isLeft = handle === HandlePosition.TOP_LEFT || handle === HandlePosition.BOTTOM_LEFT
  const isTop = handle === HandlePosition.TOP_LEFT || handle === HandlePosition.TOP_RIGHT
  const scale = scaleOf(box, isLeft, isTop, pointer)
  const width = box.width * scale
  const height = box.height * scale
  const range = {
    x: isLeft ? box.x + box.width - width : box.x,
    y: isTop ? box.y + box.height - height : box.y,
    width,
    height,
  }
  return {
    range,
    elements: elements.map((element) => ({
      ...element,
      x: range.x + (element.x - box.x) * scale,
      y: range.y + (element.y - box.y) * scale,
      width: element.width * scale,
      height: element.height * scale,
    })),
  }
}
