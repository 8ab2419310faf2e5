import paper from '../../kernel/base/paper'
import type { Point, PositionInfo, Rect } from '../../kernel/base/PositionInfo'
import { centerOf } from '../../kernel/utils/rectangles'
import type { ElementModel } from '../../model/ElementModel'

/** How far beside a thin line, in slide units, the pointer still hits it. */
export const HIT_MARGIN = 5

/** What an element really covers, also when it were to lie at another `position`. */
export function outlineOf({ ctrlElement }: ElementModel, position: PositionInfo = ctrlElement.getPositionInfo()) {
  const { x, y, width, height, rotation } = position
  const outline = new paper.CompoundPath(ctrlElement.getSelfPath({ x, y, width, height }))
  const center = centerOf(position)
  outline.rotate(rotation, new paper.Point(center.x, center.y))
  return outline
}

/** Building an outline costs much more than a look at the box around it, and most elements lie elsewhere. */
function isNear({ ctrlElement }: ElementModel, { x, y, width, height }: Rect, position?: PositionInfo) {
  const box = ctrlElement.getBoundingRect(position, false)
  const isWithin = (start: number, length: number, boxStart: number, boxLength: number) =>
    start + length >= boxStart - HIT_MARGIN && start <= boxStart + boxLength + HIT_MARGIN
  return isWithin(x, width, box.x, box.width) && isWithin(y, height, box.y, box.height)
}

/** Members of groups don't know where they lie on the slide; for them `position` tells. */
export function coversPoint(element: ElementModel, { x, y }: Point, position?: PositionInfo): boolean {
  if (!isNear(element, { x, y, width: 0, height: 0 }, position)) return false
  return outlineOf(element, position).contains(new paper.Point(x, y))
}

/** A band takes what lies inside it and what its edge crosses, but not what it was drawn within. */
export function isTakenByBand(element: ElementModel, band: Rect): boolean {
  if (!isNear(element, band)) return false
  const outline = outlineOf(element)
  const rectangle = new paper.Rectangle(band.x, band.y, band.width, band.height)
  // `intersects` would also be true for a band within the outline.
  const crosses = () => outline.getIntersections(new paper.Path.Rectangle(rectangle)).length > 0
  return outline.getItems({ inside: rectangle }).length > 0 || crosses()
}
