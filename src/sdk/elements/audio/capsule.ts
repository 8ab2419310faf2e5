import type { SaveRecord } from '../../model/SaveRecord'

/** The player's size before it is scaled. */
export const CAPSULE_HEIGHT = 64
export const COLLAPSED_WIDTH = 111
export const EXPANDED_WIDTH = 395

/** Halfway between the shapes of the two, as width over height. */
const EXPANDED_FROM_RATIO = 4

/** Every player opens collapsed, at the scale that it was stored with. */
export function collapsedCapsule({ width = COLLAPSED_WIDTH, height = CAPSULE_HEIGHT }: SaveRecord) {
  const storedWidth = width / height < EXPANDED_FROM_RATIO ? COLLAPSED_WIDTH : EXPANDED_WIDTH
  const scaleRatio = width / storedWidth
  return {
    expanded: false,
    scaleRatio,
    width: COLLAPSED_WIDTH * scaleRatio,
    originWidth: COLLAPSED_WIDTH,
    originHeight: CAPSULE_HEIGHT,
  }
}
