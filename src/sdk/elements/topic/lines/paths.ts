import type { Point } from '../../../kernel/base/PositionInfo'

/** What lines join: a laid-out node, or a place for one. */
export interface NodeBox {
  left: number
  top: number
  contentWidth: number
  contentHeight: number
}

/** What isn't shown may have none. */
export function hasPlace<Box extends Partial<NodeBox>>(box: Box): box is Box & NodeBox {
  return box.left !== undefined && box.top !== undefined
}

export const middleX = ({ left, contentWidth }: NodeBox) => left + contentWidth / 2
export const middleY = ({ top, contentHeight }: NodeBox) => top + contentHeight / 2
export const rightOf = ({ left, contentWidth }: NodeBox) => left + contentWidth
export const bottomOf = ({ top, contentHeight }: NodeBox) => top + contentHeight

export const leftMiddle = (box: NodeBox): Point => ({ x: box.left, y: middleY(box) })
export const rightMiddle = (box: NodeBox): Point => ({ x: rightOf(box), y: middleY(box) })
export const topCentre = (box: NodeBox): Point => ({ x: middleX(box), y: box.top })
export const bottomCentre = (box: NodeBox): Point => ({ x: middleX(box), y: bottomOf(box) })

/** The place halfway to the end's column, on the start's height. */
export function horizontalMidpoint(start: Point, end: Point): Point {
  return { x: (start.x + end.x) / 2, y: start.y }
}

/** The place halfway to the end's height, below or above the start. */
export function verticalMidpoint(start: Point, end: Point): Point {
  return { x: start.x, y: (start.y + end.y) / 2 }
}

export const at = ({ x, y }: Point) => `${x} ${y}`

/** SVG path data of straight lines from point to point. */
export function polyline(...points: Point[]): string {
  return `M ${points.map(at).join(' L ')}`
}

export interface Brace {
  /** Along the nodes: where the brace begins and ends, and where its tip is. */
  start: number
  end: number
  middle: number
  /** Across: where the arms end, and whether the tip lies after (1) or before (-1) them. */
  arms: number
  side: 1 | -1
}

/** A curly brace around a row or column of nodes. `place` turns the places across and along into a point. */
export function bracePath(
  { start, end, middle, arms, side }: Brace,
  place: (across: number, along: number) => Point,
): string {
  const point = (across: number, along: number) => at(place(across, along))
  const back = arms + 8 * side
  const tip = arms + 16 * side
  return [
    `M ${point(arms, start)} Q ${point(back, start)} ${point(back, start + 8)}`,
    `L ${point(back, middle - 8)} L ${point(tip, middle)} L ${point(back, middle + 8)}`,
    `L ${point(back, end - 8)} Q ${point(back, end)} ${point(arms, end)}`,
  ].join(' ')
}

/** Room between a node and its brace. */
export function braceStep(level: number): number {
  return level === 0 ? 20 : 10
}
