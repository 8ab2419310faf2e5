import { Selection, type CaretOffset } from '../text/offsets'
import { caretNavigation, type EditedText } from './CaretNavigation'
import { UpdateCaretOffsetIsAtParagraphStart } from './UpdateCaretOffsetIsAtParagraphStart'

export type DeleteType =
  | 'BackSpaceByChar'
  | 'DeleteByChar'
  | 'BackSpaceByWord'
  | 'DeleteByWord'
  | 'isBackSpaceToLineStart'

/** What the delete keys take away. A selection goes whole, whatever the key. */
export const DeleteOperator = {
  /** Answers whether it knows the type. */
  Delete(text: EditedText, deleteType: DeleteType): boolean {
    switch (deleteType) {
      case 'BackSpaceByChar':
        DeleteOperator.DeleteChar(text)
        return true
      case 'DeleteByChar':
        DeleteOperator.DeleteChar(text, false)
        return true
      case 'BackSpaceByWord':
        DeleteOperator.DeleteWord(text)
        return true
      case 'DeleteByWord':
        DeleteOperator.DeleteWord(text, false)
        return true
      case 'isBackSpaceToLineStart':
        DeleteOperator.DeleteCharToLineStart(text)
        return true
      default:
        return false
    }
  },

  DeleteChar(text: EditedText, backward = true) {
    if (backward) deleteBackTo(text, () => caretNavigation.GetPrevCharacterCaretOffset(text))
    else deleteTo(text, () => caretNavigation.GetNextCharacterCaretOffset(text))
  },

  DeleteWord(text: EditedText, backward = true) {
    if (backward) deleteBackTo(text, () => caretNavigation.GetPrevWordCaretOffset(text))
    else deleteTo(text, () => caretNavigation.GetNextWordCaretOffset(text))
  },

  DeleteCharToLineStart(text: EditedText) {
    deleteBackTo(text, () => caretNavigation.GetLineStartCaretOffset(text))
  },
}

/** At the start of a list paragraph the marker goes first: an empty edit there removes it. */
function deleteBackTo(text: EditedText, getTarget: () => CaretOffset) {
  const { DocumentManager } = text
  const caret = UpdateCaretOffsetIsAtParagraphStart(DocumentManager, DocumentManager.CaretInfo.CurrentCaretOffset)
  deleteTo(text, () => (caret.IsAtParagraphStart && hasMarker(text, caret) ? caret : getTarget()))
}

function deleteTo({ DocumentManager }: EditedText, getTarget: () => CaretOffset) {
  const { Selection: selection, CaretInfo } = DocumentManager
  const removed = selection.IsEmpty ? new Selection(CaretInfo.CurrentCaretOffset, getTarget()) : selection
  DocumentManager.EditCharBySegment(removed.ToSegment(), '')
  DocumentManager.ClearSelection()
}

function hasMarker({ DocumentManager }: EditedText, caret: CaretOffset): boolean {
  const { CharsManager, PropertyManager } = DocumentManager
  const { ParagraphNumber } = CharsManager.ParagraphTree.GetParagraphNodeByCaretOffset(caret)
  return PropertyManager.GetParagraphProperty(ParagraphNumber - 1).HasMarker
}
