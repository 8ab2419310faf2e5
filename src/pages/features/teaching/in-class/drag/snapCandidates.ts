import type { DeviceItem } from '@pages/classroom'
import {
  bottomOf,
  getGroupGridColumns,
  isRectOverlap,
  type Rect,
  rectOf,
  rightOf,
} from '@pages/features/teaching/seating/seatingLayoutMath'

export type Edge = 'top' | 'right' | 'bottom' | 'left'

/** A rectangle that dragged items may align with. */
export interface SnapCandidate extends Rect {
  /** All edges, when not given. */
  enabledSnapDirections?: Edge[]
}

// Asked for every candidate with each move of the pointer, so nothing is made on the way.
export function edgeOf(rect: Rect, edge: Edge): number {
  if (edge === 'top') return rect.position.y
  if (edge === 'left') return rect.position.x
  return edge === 'right' ? rightOf(rect) : bottomOf(rect)
}

/** Where the first of these edges lies that may be aligned with and passes the test. */
export function findEdge(candidate: SnapCandidate, edges: readonly Edge[], test: (place: number) => boolean) {
  for (const edge of edges) {
    if (candidate.enabledSnapDirections && !candidate.enabledSnapDirections.includes(edge)) continue
    const place = edgeOf(candidate, edge)
    if (test(place)) return place
  }
}

/** Over a group there is nothing to align with: there, tiles go into it. */
export function collectSnapCandidates(items: DeviceItem[], excludedUids: string[], dragged: Rect): SnapCandidate[] {
  const others = items.filter(({ uid }) => !excludedUids.includes(uid))
  if (others.some((item) => item.type === 'group' && isRectOverlap(rectOf(item), dragged))) return []
  return others.flatMap((item) => {
    if (item.type === 'normal') return [rectOf(item)]
    const columns = getGroupGridColumns(item)
    const tiles = (item.children ?? []).map((tile, index): SnapCandidate => {
      const column = index % columns
      const isInside = column > 0 && column < columns - 1
      return { ...rectOf(tile), enabledSnapDirections: isInside ? ['top', 'left'] : ['top'] }
    })
    return [rectOf(item), ...tiles]
  })
}
