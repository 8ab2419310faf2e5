import paper from '../../kernel/base/paper'
import type { ElementModel } from '../../model/ElementModel'
import type { Point, Rect } from '../../model/PositionInfo'
import { isPointInRotatedPath, rotatedPath } from '../group/rotatedPath'

/** Path data, angle and centre of rotation of what an element really covers. */
function outlineOf({ ctrlElement }: ElementModel) {
  const { x, y, width, height, rotation } = ctrlElement.getPositionInfo()
  const center = { x: x + width / 2, y: y + height / 2 }
  return [ctrlElement.getSelfPath({ x, y, width, height }), rotation, center] as const
}

/** Building an outline costs much more than a look at the box around it, and most elements lie elsewhere. */
function isNear({ ctrlElement }: ElementModel, { x, y, width, height }: Rect) {
  const box = ctrlElement.getBoundingRect(undefined, false)
  return x + width >= box.x && x <= box.x + box.width && y + height >= box.y && y <= box.y + box.height
}

export function coversPoint(element: ElementModel, point: Point): boolean {
  return isNear(element, { ...point, width: 0, height: 0 }) && isPointInRotatedPath(point, ...outlineOf(element))
}

/** A band takes what lies inside it and what its edge crosses, but not what it was drawn within. */
export function isTakenByBand(element: ElementModel, band: Rect): boolean {
  if (!isNear(element, band)) return false
  const outline = rotatedPath(...outlineOf(element))
  const rectangle = new paper.Rectangle(band.x, band.y, band.width, band.height)
  // `intersects` would also be true for a band within the outline.
  const crosses = () => outline.getIntersections(new paper.Path.Rectangle(rectangle)).length > 0
  return outline.getItems({ inside: rectangle }).length > 0 || crosses()
}
