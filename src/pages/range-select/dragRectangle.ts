import type { Point } from '@shared/geometry'

export interface Box {
  left: number
  top: number
  width: number
  height: number
}

export type DragDirection = 'rightBottom' | 'rightTop' | 'leftBottom' | 'leftTop'

/** The rectangle between two points, and which way it was drawn. */
export function dragRectangle(start: Point, end: Point): Box & { direction: DragDirection } {
  const [dx, dy] = [end.x - start.x, end.y - start.y]
  const isStraight = dx === 0 || dy === 0
  return {
    left: Math.min(start.x, end.x),
    top: Math.min(start.y, end.y),
    width: Math.abs(dx),
    height: Math.abs(dy),
    direction: isStraight ? 'rightBottom' : `${dx > 0 ? 'right' : 'left'}${dy > 0 ? 'Bottom' : 'Top'}`,
  }
}

export const touches = (a: Box, b: Box) =>
  a.left <= b.left + b.width && b.left <= a.left + a.width && a.top <= b.top + b.height && b.top <= a.top + a.height

const canScroll = (element: Element) =>
  element.scrollHeight > element.clientHeight || element.scrollWidth > element.clientWidth

/** The container itself, or its parent when only that scrolls. */
export function findScroller(container: HTMLElement): HTMLElement {
  const { parentElement: parent } = container
  return !canScroll(container) && parent && canScroll(parent) ? parent : container
}

export function toContentPoint(scroller: Element, { clientX, clientY }: { clientX: number; clientY: number }): Point {
  const { left, top } = scroller.getBoundingClientRect()
  return { x: clientX - left + scroller.scrollLeft, y: clientY - top + scroller.scrollTop }
}
