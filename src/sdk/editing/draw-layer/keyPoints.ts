import type { Point } from '../../kernel/base/PositionInfo'

/** Pulls the curve towards itself where it leaves or reaches its key point. */
export interface Handle extends Point {
  id: string
  /** The key point's id, for handles made while drawing. */
  parentId?: string
}

/** In slide units, like its handles. */
export interface KeyPoint extends Point {
  id: string
  /** The two handles move as mirror images of each other. */
  isSymmetry: boolean
  showBezierHandler: boolean
  handleIn?: Handle
  handleOut?: Handle
}

export type HandleSide = 'handleIn' | 'handleOut'

export function isKeyPoint(point: Point): point is KeyPoint {
  return 'isSymmetry' in point
}

/** `a` mirrored through `b`. */
export function mirrorPoint(a: Point, b: Point): Point {
  return { x: 2 * b.x - a.x, y: 2 * b.y - a.y }
}

export function isSymmetricHandles(handleOut: Point, handleIn: Point, { x, y }: Point): boolean {
  return (handleOut.x + handleIn.x) / 2 === x && (handleOut.y + handleIn.y) / 2 === y
}

export function isSamePoint(a: Point, b: Point): boolean {
  return Math.abs(a.x - b.x) < 0.5 && Math.abs(a.y - b.y) < 0.5
}

/** Takes a key point with its handles to other coordinates. */
export function mapKeyPoint(point: KeyPoint, place: (point: Point) => Point): KeyPoint {
  const { handleIn, handleOut } = point
  return {
    ...point,
    ...place(point),
    handleIn: handleIn && { ...handleIn, ...place(handleIn) },
    handleOut: handleOut && { ...handleOut, ...place(handleOut) },
  }
}
