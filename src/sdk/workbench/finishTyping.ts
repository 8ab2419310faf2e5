import { textEditorManager } from '../text-layer/textEditorManager'

/** The text of an element takes every letter at once, but not what an input method is still composing. */
const isUpToDate = (field: Element) =>
  field.matches('[id^="text-input-"]') && !textEditorManager.getEditableTextEditor()?.IsInputMethodMode

/** No name and no number is ever empty. Character cards keep such a line for the keys, and stop writing when it is left. */
const isEmptyLine = (field: Element) => field instanceof HTMLInputElement && !field.value

/**
 * Takes over what stands in the field that has the caret, as most fields hand it over only when they are left. The caret
 * stays. Whoever saves, plays or leaves asks this first.
 */
export function finishTyping() {
  const field = document.activeElement
  if (!(field instanceof HTMLElement) || !field.matches('input, textarea')) return
  if (isUpToDate(field) || isEmptyLine(field)) return
  field.blur()
  field.focus({ preventScroll: true })
}
