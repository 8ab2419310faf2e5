import { Features } from '../text/features'
import { caretNavigation, type EditedText } from './CaretNavigation'
import { DeleteOperator } from './DeleteOperator'
import { HotKeyMap } from './HotKeyMap'
import { SelectionType, SelectOperator } from './SelectOperator'
import { StyleHotKeys } from './StyleHotKeys'

/** Key code of every key that an input method takes. */
export const inputMethodKeyCode = 229

type Target = EditedText & { readonly IsInputMethodMode: boolean }

/** Runs what the keys of an editor stand for. */
export class HotKeyHandler {
  private readonly textArea: Target

  constructor(textArea: Target) {
    this.textArea = textArea
  }

  /** False means that the key is used up. */
  readonly KeyDownCallBack = (event: KeyboardEvent): boolean => {
    const isFree = this.handleHistory(event)
    if (this.textArea.IsInputMethodMode || event.keyCode === inputMethodKeyCode) return isFree
    const isUsed =
      this.handleDelete(event) || this.handleSelection(event) || this.handleCaret(event) || this.handleStyle(event)
    return !isUsed && isFree
  }

  /** Without a step to undo, or a history of its own, the key goes on to the page, whose history may have a step. */
  private handleHistory(event: KeyboardEvent): boolean {
    const { UndoRedo, IsUndoRedoEnabled } = this.textArea.DocumentManager
    const isUndo = HotKeyMap.isUndo(event)
    if (isUndo ? !UndoRedo.CanUndo : !HotKeyMap.isRedo(event) || !IsUndoRedoEnabled) return true

    event.preventDefault()
    event.stopPropagation()
    // The key is done with before the text changes under it.
    setTimeout(() => (isUndo ? UndoRedo.Undo() : UndoRedo.Redo()))
    return false
  }

  private handleDelete(event: KeyboardEvent): boolean {
    const deleteType = HotKeyMap.getDeleteType(event)
    if (!deleteType) return false
    event.preventDefault()
    return DeleteOperator.Delete(this.textArea, deleteType)
  }

  private handleSelection(event: KeyboardEvent): boolean {
    const selectionType = HotKeyMap.getSelectionType(event)
    if (selectionType === undefined) return false
    const { DocumentManager } = this.textArea
    const columnType = DocumentManager.ArrangingType === 'Horizontal' ? undefined : columnTypes[selectionType]
    DocumentManager.Select(SelectOperator.Select(this.textArea, columnType ?? selectionType))
    return true
  }

  private handleCaret(event: KeyboardEvent): boolean {
    const moveType = HotKeyMap.getCaretMoveType(event)
    if (!moveType) return false
    event.stopPropagation()
    const { DocumentManager } = this.textArea
    const caret = caretNavigation.GetNewCaretOffset(this.textArea, moveType)
    if (DocumentManager.CurrentFeature.HasFeature(Features.Caret)) DocumentManager.MoveCaret(caret)
    return true
  }

  private handleStyle(event: KeyboardEvent): boolean {
    const operation = HotKeyMap.getStyleChangeType(event)
    if (!operation) return false
    event.preventDefault()
    StyleHotKeys.SetStyle(this.textArea, operation)
    return true
  }
}

/** A step up or down a column is one char. */
const columnTypes: Partial<Record<SelectionType, SelectionType>> = {
  [SelectionType.SelectUpByLine]: SelectionType.SelectLeftByCharacter,
  [SelectionType.SelectDownByLine]: SelectionType.SelectRightByCharacter,
}
