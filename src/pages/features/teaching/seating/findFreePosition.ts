import type { Point } from '@pages/classroom'
import type { Rect } from './seatingLayoutMath'

const overlaps = (a: Rect, b: Rect, gap: Point) =>
  a.position.x < b.position.x + b.width + gap.x &&
  a.position.x + a.width + gap.x > b.position.x &&
  a.position.y < b.position.y + b.height + gap.y &&
  a.position.y + a.height + gap.y > b.position.y

/**
 * The place nearest to where the block is that covers nothing. A block that is free stays; one that has to move keeps
 * the gap to the others. On a full canvas it goes below everything else.
 */
export function findFreePosition(block: Rect, occupied: Rect[], canvas: Rect, gap: Point): Point {
  const isFree = (position: Point, distance: Point) =>
    !occupied.some((rect) => overlaps({ ...block, position }, rect, distance))
  if (isFree(block.position, { x: 0, y: 0 })) return block.position

  // The nearest free place touches the gap around something, or an edge of the canvas, in each direction.
  const { position: origin } = canvas
  const [maxX, maxY] = [canvas.width - block.width, canvas.height - block.height]
  const besides = (start: number, ends: [number, number][], [min, max]: [number, number]) =>
    [...new Set([start, min, ...ends.flat()])]
      .filter((value) => value >= min && value <= max)
      .sort((a, b) => Math.abs(a - start) - Math.abs(b - start))
  const xs = besides(
    block.position.x,
    occupied.map(({ position, width }) => [position.x - block.width - gap.x, position.x + width + gap.x]),
    [origin.x, maxX],
  )
  const ys = besides(
    block.position.y,
    occupied.map(({ position, height }) => [position.y - block.height - gap.y, position.y + height + gap.y]),
    [origin.y, maxY],
  )

  let nearest: Point | undefined
  let leastDistance = Infinity
  for (const y of ys) {
    for (const x of xs) {
      const distance = Math.hypot(x - block.position.x, y - block.position.y)
      if (distance >= leastDistance) break // Those after it lie further away.
      if (!isFree({ x, y }, gap)) continue
      nearest = { x, y }
      leastDistance = distance
    }
  }
  const bottom = Math.max(...occupied.map(({ position, height }) => position.y + height))
  return nearest ?? { x: origin.x, y: bottom + gap.y }
}
