import type { Point } from '../../kernel/base/PositionInfo'

/** Where the path begins and ends, or nothing when it leads nowhere. */
export function endsOfPath(path = ''): { start: Point; end: Point } | undefined {
  const shape = document.createElementNS('http://www.w3.org/2000/svg', 'path')
  shape.setAttribute('d', path)
  const length = path ? shape.getTotalLength() : 0
  if (length === 0) return undefined
  const pointAt = (distance: number): Point => {
    const { x, y } = shape.getPointAtLength(distance)
    return { x, y }
  }
  return { start: pointAt(0), end: pointAt(length) }
}
