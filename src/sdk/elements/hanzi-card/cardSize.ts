/** A cell before the card is scaled. */
export const CELL_WIDTH = 180
export const CELL_HEIGHT = 261

/** Of the square box around a character. */
export const BOX_SIDE = 0.6 * CELL_HEIGHT
