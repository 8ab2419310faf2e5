import type { Point, Rect, Size } from '@shared/geometry'

export type { Point, Rect, Size }

/** Where an element lies, in slide units. `x` and `y` are the top left corner of the box before it is turned. */
export interface PositionInfo extends Rect {
  /** Degrees, clockwise, about the centre of the box. */
  rotation: number
  /** Pivot of rotation gestures, in fractions of width and height. */
  rotateOrigin: Point
  showRotateOrigin?: boolean
}
