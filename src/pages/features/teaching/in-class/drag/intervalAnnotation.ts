/*
 * Finds the lines to draw where an edge of the dragged box is level with an edge of a candidate.
 * Each of the box's four sides gives at most one line, which spans the box and all candidates
 * aligned with that side.
 */
import { sortBy } from 'lodash-es'
import type { Rect } from '@pages/features/teaching/seating/seatingLayoutMath'
import { type Edge, edgeOf, findEdge, type SnapCandidate } from './snapCandidates'

/** A line along which the dragged box and others are aligned. `nodes` are the ends of each, from the line's start. */
export interface GuideLine extends Rect {
  isHorizontal: boolean
  nodes: number[]
}

const vertical = ['left', 'right'] as const
const horizontal = ['top', 'bottom'] as const
const sides: Edge[] = ['top', 'right', 'bottom', 'left']

export function getLines(box: Rect, candidates: SnapCandidate[]): GuideLine[] {
  return sides.flatMap((side) => {
    const isHorizontal = side === 'top' || side === 'bottom'
    const place = Math.trunc(edgeOf(box, side))
    // Fractions are dropped on both sides, so 300.2 and 300.9 count as aligned.
    const isInLine = (value: number) => Math.trunc(value) === place
    const edges = isHorizontal ? horizontal : vertical
    // Both edges of the axis are tried, so the box's top may also line up with a candidate's
    // bottom.
    const aligned = candidates.filter((candidate) => findEdge(candidate, edges, isInLine) !== undefined)
    if (aligned.length === 0) return []

    const [first, last]: [Edge, Edge] = isHorizontal ? ['left', 'right'] : ['top', 'bottom']
    const members = sortBy([...aligned, box], (rect) => edgeOf(rect, first))
    const start = edgeOf(members[0], first)
    // The member that starts last needn't end last: 0 to 300 and 100 to 200 give a length of 300.
    const length = Math.max(...members.map((rect) => edgeOf(rect, last))) - start
    return [
      {
        isHorizontal,
        position: isHorizontal ? { x: start, y: edgeOf(box, side) } : { x: edgeOf(box, side), y: start },
        width: isHorizontal ? length : 1,
        height: isHorizontal ? 1 : length,
        nodes: members.flatMap((rect) => [edgeOf(rect, first) - start, edgeOf(rect, last) - start]),
      },
    ]
  })
}
