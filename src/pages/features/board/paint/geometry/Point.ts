import type { Point } from '@shared/geometry'

export type { Point }

/** [a, b, c, d, e, f] of x' = ax + cy + e, y' = bx + dy + f. */
export type Matrix = number[]

export function mapPoint({ x, y }: Point, [a, b, c, d, e, f]: Matrix): Point {
  return { x: a * x + c * y + e, y: b * x + d * y + f }
}
