import { ctrlOrCommandOrOptionKeydown } from './modifierKeys'

/** What this needs of the text editor. */
export interface EditableByTyping {
  IsEditable: boolean
  /** Keys that the text takes; all when missing. */
  AcceptingTypeRegex?: RegExp | null
  SetCaretOffsetToDocumentEnd(): void
  DocumentManager: { SelectAll(): void }
}

/** By `keyCode`: backspace, enter, shift, control, alt, caps lock, the arrows, delete and command. */
const keysThatWriteNothing = new Set([8, 13, 16, 17, 18, 20, 37, 38, 39, 40, 46, 91])

/** Typing on a selected text starts editing it. The event goes on to the editor, which writes the character. */
export function keydownToEnterEdit(
  editor: EditableByTyping | null | undefined,
  event: KeyboardEvent,
  canEnter = true,
  isEnable = true,
  selectAll = false,
): boolean {
  if (!editor || editor.IsEditable || !canEnter || !isEnable) return false
  if (ctrlOrCommandOrOptionKeydown(event)) return false
  if (keysThatWriteNothing.has(event.keyCode || event.which || event.charCode)) return false
  if (editor.AcceptingTypeRegex && event.key.search(editor.AcceptingTypeRegex) < 0) return false

  editor.IsEditable = true
  editor.SetCaretOffsetToDocumentEnd()
  if (selectAll) editor.DocumentManager.SelectAll()
  return true
}
