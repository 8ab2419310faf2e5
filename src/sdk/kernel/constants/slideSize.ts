/** Size of every slide in slide units, which are pixels at zoom 1. */
export const SLIDE_WIDTH = 1280
export const SLIDE_HEIGHT = 720
