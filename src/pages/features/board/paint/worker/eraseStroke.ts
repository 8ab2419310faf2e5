import type { PathCommand } from '../data/PaintRecord'
import { type Box, boxesMeet, growBox } from '../geometry/Box'
import { commandBetween, type Curve, pointOn } from '../geometry/Curve'
import { type ConvexArea, crossings, isInside } from './convexArea'

/** What is left over of less than this many pixels would show as a dot. */
const shortestPiece = 0.5

interface Stroke {
  curves: Curve[]
  /** Holds the curves, not their width. */
  box: Box
  /** Half of the width. */
  radius: number
}

type Range = [start: number, end: number]

/** The parts of a curve outside of all areas; undefined when it is untouched. */
function keptRanges(curve: Curve, areas: ConvexArea[], radius: number): Range[] | undefined {
  const near = areas.filter(({ box }) => boxesMeet(curve.box, growBox(box, radius)))
  if (!near.length) return undefined
  const cuts = near.flatMap((area) => crossings(curve, area, radius)).sort((a, b) => a - b)
  const kept: Range[] = []
  let isErased = false
  let start = 0
  for (const end of [...cuts, 1]) {
    const middle = pointOn(curve, (start + end) / 2)
    if (near.some((area) => isInside(area, middle, radius))) isErased = true
    else if (kept.at(-1)?.[1] === start) kept.at(-1)![1] = end
    else kept.push([start, end])
    start = end
  }
  return isErased ? kept : undefined
}

/**
 * The pieces of a stroke that areas leave over, or undefined when they don't touch it. The areas count half of the
 * stroke's width more on every side, so that the round ends of the pieces stay outside.
 */
export function eraseStroke({ curves, box, radius }: Stroke, areas: ConvexArea[]): PathCommand[][] | undefined {
  const near = areas.filter((area) => boxesMeet(box, growBox(area.box, radius)))
  if (!near.length) return undefined

  const pieces: PathCommand[][] = []
  let isTouched = false
  /** The pen is still down at the end of the curve before. */
  let goesOn = false
  for (const curve of curves) {
    const kept = keptRanges(curve, near, radius)
    isTouched ||= kept !== undefined
    if (curve.isStart) goesOn = false
    for (const [start, end] of kept ?? [[0, 1] as Range]) {
      if (start > 0 || !goesOn) {
        const { x, y } = pointOn(curve, start)
        pieces.push([['M', x, y]])
      }
      pieces.at(-1)!.push(commandBetween(curve, start, end))
    }
    goesOn = (kept ?? [[0, 1]]).at(-1)?.[1] === 1
  }
  return isTouched ? pieces.filter(isVisible) : undefined
}

function isVisible(piece: PathCommand[]): boolean {
  const [[, startX, startY]] = piece
  return piece.some((command) => {
    const [x, y] = command.slice(-2) as number[]
    return Math.hypot(x - startX, y - startY) >= shortestPiece
  })
}
