import { horizontalLines } from './lineDirections'
import { ParagraphBase } from './ParagraphBase'

/** Lines from left to right, one below the other. */
export class HorizontalParagraph extends ParagraphBase {
  readonly direction = horizontalLines
}
