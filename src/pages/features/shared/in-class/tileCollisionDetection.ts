import {
  type ClientRect,
  type CollisionDetection,
  pointerWithin,
  rectIntersection,
  type UniqueIdentifier,
} from '@dnd-kit/core'

type Rects = Map<UniqueIdentifier, ClientRect>

/** Where the targets lay when they were measured. Read from the library, each edge asks for the scroll position anew. */
const measured = new WeakMap<Rects, Rects>()

function measuredRects(live: Rects): Rects {
  let rects = measured.get(live)
  if (!rects) {
    rects = new Map([...live].map(([id, rect]) => [id, { ...rect }]))
    measured.set(live, rects)
  }
  return rects
}

/**
 * What the pointer is over takes the dragged tiles; over nothing, what they touch. All targets scroll together, so the
 * pointer is moved back by what has been scrolled since they were measured, instead of each of them.
 */
export const tileCollisionDetection: CollisionDetection = (drag) => {
  const [first] = drag.droppableRects
  if (!first) return []
  const [id, now] = first
  const droppableRects = measuredRects(drag.droppableRects)
  const then = droppableRects.get(id)!
  const [x, y] = [then.left - now.left, then.top - now.top]

  const pointer = drag.pointerCoordinates
  const pointerCoordinates = pointer && { x: pointer.x + x, y: pointer.y + y }
  const underPointer = pointerWithin({ ...drag, droppableRects, pointerCoordinates })
  if (underPointer.length > 0) return underPointer
  const { left, right, top, bottom, width, height } = drag.collisionRect
  const collisionRect = { left: left + x, right: right + x, top: top + y, bottom: bottom + y, width, height }
  return rectIntersection({ ...drag, droppableRects, collisionRect })
}
