/*
 * Answers whether the caret stands at the very start or end of the text and whether it is in the
 * first or last line. Caret offsets begin at -1, the place before the first char, so offset + 1 is
 * the number of chars before the caret. An empty document is answered at once. Otherwise the
 * caret's paragraph is found first, and the rendered lines are consulted when that paragraph is
 * the first or the last one.
 */
import type { TextEditor } from './TextEditor'
import type { ParagraphNode } from '../text/ParagraphNode'
import { UpdateCaretOffsetIsAtParagraphStart } from './UpdateCaretOffsetIsAtParagraphStart'

type Editor = Pick<TextEditor, 'DocumentManager' | 'RenderManager' | 'CaretInfo' | 'CharCount' | 'ParagraphCount'>

/** For hosts that decide whether an arrow key leaves the text, as the cells of a table do. */
export const caretPosition = {
  GetSpecialCaretPositionByCaretOffset(editor: Editor) {
    if (caretPosition.CheckIsEmptyDocument(editor)) {
      return { isDocumentStart: true, isDocumentEnd: true, isDocumentFirstLine: true, isDocumentLastLine: true }
    }
    const caretOffset = caretPosition.GetCaretOffset(editor)
    const line = caretPosition.GetCaretInDocumentLineInfo(caretOffset, editor)
    return {
      isDocumentStart: !line.isInCenterParagraph && caretPosition.CheckCaretInDocumentStart(caretOffset),
      isDocumentEnd: !line.isInCenterParagraph && caretPosition.CheckCaretInDocumentEnd(caretOffset, editor),
      isDocumentFirstLine: line.isInDocumentFirstLine,
      isDocumentLastLine: line.isInDocumentLastLine,
    }
  },

  GetCaretInDocumentLineInfo(caretOffset: number, editor: Editor) {
    const { DocumentManager, RenderManager, ParagraphCount } = editor
    const { ParagraphTree } = DocumentManager.CharsManager
    const number = caretPosition.GetCaretParagraphNumber(
      ParagraphTree.GetParagraphNodeByDocumentOffset(caretOffset + 1),
    )
    // A paragraph in the middle can hold neither end of the text, so this answer needs no rendered
    // lines.
    if (number !== 1 && number !== ParagraphCount) {
      return { isInCenterParagraph: true, isInDocumentFirstLine: false, isInDocumentLastLine: false }
    }

    const paragraph = RenderManager.Paragraphs.get(number - 1)
    // The line is looked up with the whole caret, not the bare number: at a wrap one offset
    // belongs to two lines.
    const caret = UpdateCaretOffsetIsAtParagraphStart(DocumentManager, editor.CaretInfo.CurrentCaretOffset)
    const line = paragraph?.GetLineRenderDataByCaretOffset(caret)
    if (!paragraph || !line) throw new Error('应在文档渲染之后，调用该函数')
    const index = paragraph.GetLineIndex(line)
    return {
      isInCenterParagraph: false,
      isInDocumentFirstLine: number === 1 && index === 0,
      isInDocumentLastLine: number === ParagraphCount && index === paragraph.LineRenderDatas.Count - 1,
    }
  },

  CheckIsEmptyDocument: ({ CharCount }: Editor): boolean => CharCount === 0,
  GetCaretOffset: ({ CaretInfo }: Editor): number => CaretInfo.CurrentCaretOffset.Offset,
  CheckCaretInDocumentStart: (caretOffset: number): boolean => caretOffset === -1,
  // With three chars the last caret offset is 2, and 2 + 1 === 3.
  CheckCaretInDocumentEnd: (caretOffset: number, { CharCount }: Editor): boolean => caretOffset + 1 === CharCount,
  /** From 1. */
  GetCaretParagraphNumber: ({ ParagraphNumber }: ParagraphNode): number => ParagraphNumber,
}
