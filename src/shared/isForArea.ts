// What a listener of the whole page asks before it takes a key, the clipboard or the wheel for its part of the page.

const textFields =
  'textarea, select, [contenteditable]:not([contenteditable="false"]), ' +
  'input:not([type=checkbox], [type=radio], [type=range], [type=button], [type=file], [type=reset], [type=submit], [type=color])'

/** What is typed, cut, copied or pasted belongs to the field that has the focus, and rests below a dialog. */
export function isForArea(event: Event, area: Element, isOwnField: (field: Element) => boolean = () => false): boolean {
  const field = textFieldOf(event)
  return (!field || isOwnField(field) || isUselessForList(field, event)) && !isCovered(area)
}

/** A list shows what was chosen in a field, where nothing can be written, deleted or undone. */
function isUselessForList(field: Element, event: Partial<KeyboardEvent>): boolean {
  if (!field.matches('[role=combobox][readonly]')) return false
  const { key, ctrlKey, metaKey } = event
  return !key || Boolean(ctrlKey || metaKey) || key === 'Delete' || key === 'Backspace'
}

/** The text field that an event comes from, also one in a shadow tree. */
export function textFieldOf(event: Event): Element | null {
  const target = event.composedPath()[0] as Partial<Element> | undefined
  return target?.closest?.(textFields) ?? null
}

/** Whether a dialog is open above the area. The area may itself stand in a dialog. */
export function isCovered(area: Element): boolean {
  const dialogs = [...area.ownerDocument.querySelectorAll('[aria-modal=true]')]
  // Some closed dialogs stay in the page.
  const top = dialogs.findLast((dialog) => dialog.checkVisibility())
  return top !== undefined && !top.contains(area)
}

/** The wheel turns, and a press reaches, only what is below the pointer. */
export const isOverArea = (event: Event, area: Element): boolean => event.composedPath().includes(area)
