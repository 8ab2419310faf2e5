import type { Rect } from '../values/geometry'
import { Size } from '../values/geometry'

/** The measurements of one char. Without bounds it stands for a char that is not measured: an embedded element. */
export class CharInfo {
  IsNeedRotation = false
  Size: Size
  HorizontalBounds?: Rect
  ItalicBounds?: Rect
  /** Px between the upright glyph as the page sets it and the end of its box. Unknown for a char that needs the box. */
  ExtraRoom?: number
  /** The char looks different beside others, so it is drawn and measured with its word. */
  IsJoining = false
  /** Px from the top of the char's box. */
  BaseLine = 0
  /** Px from the baseline to the bottom of the box. */
  TopLine = 0
  IsDirty = false

  constructor(size: Size) {
    this.Size = new Size(size.Width, size.Height)
  }
}
