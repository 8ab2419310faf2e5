import type { LineProperty } from '../text-engine/values/RichTextProperty'
import { EditorDefaults } from '../text-engine/values/constants'

/** In characters of the whole text. */
export interface LineRange {
  startOffset: number
  length: number
}

export const textEditorExtensions = {
  /** An offset just behind a line belongs to that line, so between two lines the first one wins. */
  findLineByOffset(lines: readonly LineRange[], offset: number): LineRange | undefined {
    return lines.find(({ startOffset, length }) => startOffset <= offset && offset <= startOffset + length)
  },

  /** Takes what `getDocumentParagraphLinesInfoList` of an editor gives. */
  paragraphLinesToDocumentLineRanges(
    paragraphs: readonly (readonly Pick<LineProperty, 'ParagraphOffset' | 'Length'>[])[],
  ): LineRange[] {
    let paragraphStart = 0
    return paragraphs.flatMap((lines) => {
      const start = paragraphStart
      paragraphStart += lines.reduce((sum, { Length }) => sum + Length, 0) + EditorDefaults.NewLine.length
      return lines.map(({ ParagraphOffset, Length }) => ({ startOffset: ParagraphOffset + start, length: Length }))
    })
  },
}
