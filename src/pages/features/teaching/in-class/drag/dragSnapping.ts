import type { DeviceScaleInfo, Point } from '@pages/classroom'
import { minus, plus, type Rect } from '@pages/features/teaching/seating/seatingLayoutMath'
import { type Edge, edgeOf, findEdge, type SnapCandidate } from './snapCandidates'

/** At the normal zoom level. */
const snapDistance = 16

export interface SnapSurroundings {
  /** The box around the dragged items where they stood. */
  box: Rect
  /** CSS pixels since the drag began. */
  scrolled: Point
  scale: Pick<DeviceScaleInfo, 'itemScaleX' | 'itemScaleY'>
  candidates(dragged: Rect): SnapCandidate[]
}

export const moveRect = (rect: Rect, offset: Point): Rect => ({ ...rect, position: plus(rect.position, offset) })

/** Makes dragged items cling to the edges of others. One for each drag. */
export class DragSnapping {
  private last: Point | undefined
  private hasMovedUpOrDown = false
  private hasMovedAside = false

  /** The transform, in CSS pixels, with which the items stand exactly on a near edge. */
  snap<Transform extends Point>(transform: Transform, { box, scrolled, scale, candidates }: SnapSurroundings) {
    // An axis along which nothing moves keeps its place.
    this.hasMovedUpOrDown ||= transform.y !== (this.last ?? transform).y
    this.hasMovedAside ||= transform.x !== (this.last ?? transform).x
    this.last = transform

    const { x, y } = plus(transform, scrolled)
    const dragged = moveRect(box, { x: x / scale.itemScaleX, y: y / scale.itemScaleY })
    const near = candidates(dragged)
    const vertical = this.hasMovedUpOrDown && shiftToEdge(dragged, near, ['top', 'bottom'])
    const horizontal = this.hasMovedAside && shiftToEdge(dragged, near, ['left', 'right'])
    const start = box.position
    const snapped = {
      x: horizontal === false ? x : (dragged.position.x + horizontal - start.x) * scale.itemScaleX,
      y: vertical === false ? y : (dragged.position.y + vertical - start.y) * scale.itemScaleY,
    }
    return { ...transform, ...minus(snapped, scrolled) }
  }
}

/** How far the box has to go to the first near edge; its own first edge is tried before the other. */
function shiftToEdge(dragged: Rect, candidates: SnapCandidate[], edges: readonly [Edge, Edge]): number | false {
  for (const own of edges) {
    const place = edgeOf(dragged, own)
    const isNear = (value: number) => Math.abs(Math.trunc(value) - Math.trunc(place)) <= snapDistance
    for (const candidate of candidates) {
      const near = findEdge(candidate, edges, isNear)
      if (near !== undefined) return near - place
    }
  }
  return false
}
