import type { BusinessTextEditor } from './BusinessTextEditor'

/** Scrolls the nearest box around the text that the selector names. The browser would scroll the stage as well. */
export function scrollToCaret({ TextArea }: BusinessTextEditor, scrollBox: string) {
  const box = TextArea.EditContainer.closest<HTMLElement>(scrollBox)!
  const view = box.getBoundingClientRect()
  const caret = TextArea.EditContainer.getBoundingClientRect()
  const distance = Math.max(caret.bottom - view.bottom, 0) + Math.min(caret.top - view.top, 0)
  box.scrollTop += (distance * box.offsetHeight) / view.height
}
