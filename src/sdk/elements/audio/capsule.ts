import type { Size } from '../../kernel/base/PositionInfo'

/** The player's size before it is scaled. */
export const CAPSULE_HEIGHT = 64
export const COLLAPSED_WIDTH = 111
export const EXPANDED_WIDTH = 395

export const capsuleWidth = (isExpanded?: boolean) => (isExpanded ? EXPANDED_WIDTH : COLLAPSED_WIDTH)

/** Halfway between the shapes of the two, as width over height. */
const EXPANDED_FROM_RATIO = 4

/** Files don't say whether the player was expanded when they were saved, but its shape does. */
export function collapsedWidth({ width, height }: Size): number {
  return width / height < EXPANDED_FROM_RATIO ? width : width * (COLLAPSED_WIDTH / EXPANDED_WIDTH)
}
