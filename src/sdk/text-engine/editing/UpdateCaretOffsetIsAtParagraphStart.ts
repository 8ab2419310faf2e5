import type { DocumentManager } from './DocumentManager'
import type { CaretOffset } from '../text/offsets'

/** A copy of the caret that knows when it stands right behind a newline. */
export function UpdateCaretOffsetIsAtParagraphStart(
  { CharsManager }: Pick<DocumentManager, 'CharsManager'>,
  caret: CaretOffset,
): CaretOffset {
  const updated = caret.Clone()
  const start = caret.Offset + 1
  if (CharsManager.ParagraphTree.GetParagraphNodeByDocumentOffset(start).StartOffset === start) {
    updated.IsAtParagraphStart = true
  }
  return updated
}
