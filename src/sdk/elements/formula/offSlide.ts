import type { Rect } from '../../kernel/base/PositionInfo'

/**
 * Where a new formula waits until it has been drawn: only then does it have a size and a place. Chemical ones wait even
 * farther away.
 */
export const offSlide: Rect = { x: -999, y: -999, width: 0, height: 0 }
