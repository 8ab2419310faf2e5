import { PaperOffset } from 'paperjs-offset'
import { centerOf } from '../utils/rectangles'
import { rotatePoint } from '../utils/rotation'
import paper from './paper'
import type { Point, Rect } from './PositionInfo'

interface TurnedBox extends Rect {
  rotateAngleInDegree?: number
}

/** A place in a box, in fractions of its width and height. */
interface Scale {
  scaleX: number
  scaleY: number
}

/** Where a rotate origin lies on the page. The box is drawn turned about its centre. */
export function getRotatedOriginPoint(box: TurnedBox, { scaleX, scaleY }: Scale): Point {
  const origin = { x: box.x + box.width * scaleX, y: box.y + box.height * scaleY }
  return rotatePoint(origin, box.rotateAngleInDegree ?? 0, centerOf(box))
}

/** The new top left corner of a box that is turned by `degrees` about its rotate origin. */
export function getPositionAfterRotate(box: TurnedBox, degrees: number, scale: Scale): Point {
  const center = centerOf(box)
  const turned = rotatePoint(center, degrees, getRotatedOriginPoint(box, scale))
  return { x: box.x + turned.x - center.x, y: box.y + turned.y - center.y }
}

export function getPointDistance(a: Point, b: Point): number {
  return Math.hypot(a.x - b.x, a.y - b.y)
}

export function getHorizontalMirrorPoint(point: Point, about: Point): Point {
  return { x: 2 * about.x - point.x, y: point.y }
}

export function getTransformedRectBounds(rect: Rect, matrix: paper.Matrix): Rect {
  const path = new paper.Path.Rectangle(new paper.Rectangle(rect.x, rect.y, rect.width, rect.height))
  path.transform(matrix)
  const { x, y, width, height } = path.bounds
  return { x, y, width, height }
}

/** From fractions of a turned box to a point on the page. */
export function relativePointToAbsolute(relative: Point, box: Rect, degrees: number): Point {
  return rotatePoint({ x: box.x + relative.x * box.width, y: box.y + relative.y * box.height }, degrees, centerOf(box))
}

export function absolutePointToRelative(point: Point, box: Rect, degrees: number): Point {
  const { x, y } = rotatePoint(point, -degrees, centerOf(box))
  return { x: (x - box.x) / box.width, y: (y - box.y) / box.height }
}

/** The outline of a path with its stroke. */
export function getStrokeOutlinePath<Path extends paper.Path | paper.CompoundPath>(path: Path) {
  return path.strokeWidth > 0 ? PaperOffset.offset(path, path.strokeWidth / 2, { insert: false }) : path
}
