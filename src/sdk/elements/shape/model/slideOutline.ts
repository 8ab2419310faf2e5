import paper from '../../../kernel/base/paper'
import type { Point, PositionInfo, Rect } from '../../../kernel/base/PositionInfo'
import { centerOf } from '../../../kernel/utils/rectangles'

type Box = Rect & Pick<PositionInfo, 'rotation'>

const pointOf = ({ x, y }: Point) => new paper.Point(x, y)

/** From inside the box to the frame that the box is given in. */
const leave = (box: Box) => new paper.Matrix().rotate(box.rotation, pointOf(centerOf(box))).translate(pointOf(box))

const leaveAll = (boxes: readonly Box[]) => boxes.reduce((matrix, box) => matrix.append(leave(box)), new paper.Matrix())

/** The path of a shape as it lies on the slide. `boxes` are those of the groups around it, and then its own. */
export function outlineOnSlide(path: string, boxes: readonly Box[]): string {
  const outline = new paper.CompoundPath(path)
  outline.transform(leaveAll(boxes))
  return outline.pathData
}

/** The other way: the shape's own path, and its upright box in the innermost group. It stays as far turned as it was. */
export function shapeOfOutline(outline: string, boxes: readonly Box[]): Rect & { path: string } {
  const { rotation, ...box } = boxes.at(-1)!
  const pivot = pointOf(centerOf(box))
  const path = new paper.CompoundPath(outline)
  path.transform(leaveAll(boxes.slice(0, -1)).inverted())
  path.rotate(-rotation, pivot)
  const { width, height, center, topLeft } = path.bounds
  path.translate(topLeft.multiply(-1))
  const { x, y } = center.rotate(rotation, pivot)
  return { path: path.pathData, x: x - width / 2, y: y - height / 2, width, height }
}
