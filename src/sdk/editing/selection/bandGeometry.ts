import type { Point, Rect } from '../../kernel/base/PositionInfo'

/** The band between two points, whichever way the pointer went. */
export function rectFromPoints(a: Point, b: Point): Rect {
  return { x: Math.min(a.x, b.x), y: Math.min(a.y, b.y), width: Math.abs(b.x - a.x), height: Math.abs(b.y - a.y) }
}

export function isRightButton(event: MouseEvent | TouchEvent): boolean {
  return 'button' in event && event.button === 2
}
