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

export const edgeOf = (rect: Rect, edge: Edge) =>
  ({ top: rect.position.y, left: rect.position.x, right: rightOf(rect), bottom: bottomOf(rect) })[edge]

/** The edges of a candidate among `edges` that may be aligned with. */
export const openEdges = ({ enabledSnapDirections: enabled }: SnapCandidate, edges: readonly Edge[]) =>
  edges.filter((edge) => enabled?.includes(edge) ?? true)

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
