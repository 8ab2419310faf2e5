import { ctrlOrCommandOrOptionKeydown } from './modifierKeys'

/** What this needs of the text editor. */
export interface EditableByTyping {
  IsEditable: boolean
  /** Keys that the text takes; all when missing. */
  AcceptingTypeRegex?: RegExp | null
  SetCaretOffsetToDocumentEnd(): void
  DocumentManager: { SelectAll(): void }
}

/** Keys by which an input method begins a character. All others that write nothing have names as well. */
const composingKeys = ['Process', 'Dead', 'Unidentified']

// What fills in forms for the user sends events without a key.
const writes = ({ key = '' }: Partial<KeyboardEvent>) => [...key].length === 1 || composingKeys.includes(key)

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
  if (!writes(event)) return false
  if (editor.AcceptingTypeRegex && event.key.search(editor.AcceptingTypeRegex) < 0) return false

  editor.IsEditable = true
  editor.SetCaretOffsetToDocumentEnd()
  if (selectAll) editor.DocumentManager.SelectAll()
  return true
}
