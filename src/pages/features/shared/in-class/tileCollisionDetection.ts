import { type CollisionDetection, pointerWithin, rectIntersection } from '@dnd-kit/core'

/** What the pointer is over takes the dragged tiles; over nothing, what they touch. */
export const tileCollisionDetection: CollisionDetection = (drag) => {
  const underPointer = pointerWithin(drag)
  return underPointer.length > 0 ? underPointer : rectIntersection(drag)
}
