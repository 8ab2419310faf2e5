import type { Rect, Size } from '../../kernel/base/PositionInfo'
import { SizeToContentForText, type NewRichText } from '../../text-layer/richTextSaveInfoCreator'

const height = 152.254791666667
const bottomPadding = 12

/** Of a paper that is shown in its own size, px. A new paper has one line; no paper gets smaller than that. */
export const ruledPaperConstants = {
  width: 148,
  height,
  /** Left and right of the text. */
  sidePadding: 36,
  bottomPadding,
  /** From one line of the text to the next. */
  linePitch: height - bottomPadding,
}

/** The look of all text on ruled paper. The lines of the text stand as far apart as the paper's. */
export const handwriting = {
  fontFamily: 'DravoEn',
  fontSize: 96,
  lineSpace: 3.7,
  foreground: '#000000ff',
  sizeToContent: SizeToContentForText.WidthAndHeight,
} satisfies NewRichText

/** The place of a new paper: the middle of the slide. */
export function ruledPaperPlace(slide: Size): Rect {
  const { width } = ruledPaperConstants
  return { x: (slide.width - width) / 2, y: (slide.height - height) / 2, width, height }
}
