import type { Point, Rect } from '../base/PositionInfo'
import { rotatePoint } from './rotation'

export interface TurnedRect extends Rect {
  /** Degrees. */
  rotation?: number
  /** In fractions of width and height. */
  rotateOrigin?: Point
}

const middle: Point = { x: 0.5, y: 0.5 }

export const centerOf = ({ x, y, width, height }: Rect): Point => ({ x: x + width / 2, y: y + height / 2 })

/** The upright box around a turned rectangle. */
export function getElementRectAfterRotate({
  x,
  y,
  width,
  height,
  rotation = 0,
  rotateOrigin = middle,
}: TurnedRect): Rect {
  if (rotation % 360 === 0) return { x, y, width, height }
  const pivot = { x: x + rotateOrigin.x * width, y: y + rotateOrigin.y * height }
  const center = rotatePoint(centerOf({ x, y, width, height }), rotation, pivot)
  const radians = (rotation * Math.PI) / 180
  const sin = Math.abs(Math.sin(radians))
  const cos = Math.abs(Math.cos(radians))
  const boxWidth = Math.abs(width) * cos + Math.abs(height) * sin
  const boxHeight = Math.abs(width) * sin + Math.abs(height) * cos
  return { x: center.x - boxWidth / 2, y: center.y - boxHeight / 2, width: boxWidth, height: boxHeight }
}

/** The outline as path data: down, right and up from the top left corner. */
export function generatePathString({ x = 0, y = 0, width = 1, height = 1 }: Partial<Rect>): string {
  return `M${x} ${y} l0 ${height} l${width} 0 l0 ${-height} Z`
}

/** Elements of either kind: with a box of their own, or only with data. */
export interface BoxedElement {
  data: { get(key: string): unknown }
  getBoundingClientRect?(): Rect
  getBoundingClientRectAfterRotate?(): Rect | undefined
  hasGrouped?(): boolean
}

function boxOf(element: BoxedElement, keepUnrotated: boolean): TurnedRect {
  const field = (key: string) => element.data.get(key) as number
  if (!keepUnrotated && !element.hasGrouped?.()) {
    const turned = element.getBoundingClientRectAfterRotate?.()
    if (turned) return turned
  }
  const rect = element.getBoundingClientRect?.() ?? {
    x: field('x'),
    y: field('y'),
    width: field('width'),
    height: field('height'),
  }
  return { x: rect.x, y: rect.y, width: rect.width, height: rect.height, rotation: field('rotation') ?? 0 }
}

/** The box around several elements. A single one may keep its unturned box. */
export function getElementsBoundingClientRect(elements: BoxedElement[], keepSingleUnrotated = false): Rect {
  const boxes = elements.map((element) => boxOf(element, keepSingleUnrotated))
  return unionOfRects(keepSingleUnrotated && boxes.length <= 1 ? boxes : boxes.map(getElementRectAfterRotate))
}

/** Nothing lies further right or down than 9999: callers know the box of no rectangles by that. */
export function unionOfRects(rects: readonly Rect[]): Rect {
  const x = Math.min(9999, ...rects.map((rect) => rect.x))
  const y = Math.min(9999, ...rects.map((rect) => rect.y))
  const width = Math.max(0, ...rects.map((rect) => rect.x + rect.width - x))
  const height = Math.max(0, ...rects.map((rect) => rect.y + rect.height - y))
  return { x, y, height, width }
}
