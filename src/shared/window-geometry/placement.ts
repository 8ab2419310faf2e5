import type { Rect, Size, WindowPosition } from './types'

/** Top left corner of a window in an area of the screen. */
export function placeInArea({ width, height }: Size, area: Rect, position: WindowPosition = {}) {
  const { left, right, horizontal, top, bottom, vertical } = position
  return {
    x: placeOnAxis(width, area.x, area.width, left, right, horizontal),
    y: placeOnAxis(height, area.y, area.height, top, bottom, vertical),
  }
}

function placeOnAxis(size: number, start: number, room: number, near = 0, far?: number, align?: 'center') {
  if (align === 'center') return start + (room - size) / 2 + near - (far ?? 0)
  if (align === undefined && far !== undefined) return start + room - size - far
  return start + near
}

export const makeEven = (length: number) => (length % 2 === 0 ? length : length + 1)
