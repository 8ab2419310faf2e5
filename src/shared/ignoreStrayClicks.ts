import { textFieldOf } from './isForArea'

const controlAt = (target: EventTarget | null) =>
  target instanceof Element ? target.closest('button, a, [role="button"], [role="menuitem"]') : null

/** What a control says, but for numbers: they may count the clicks. */
const labelOf = (control: Element) => control.textContent?.replace(/\d+/g, '')

/** A double click marks words only where somebody may want to copy them. A drag marks them everywhere. */
const marksWords = (event: MouseEvent) =>
  textFieldOf(event) !== null ||
  (event.target instanceof Element && getComputedStyle(event.target).userSelect === 'text')

/**
 * Many people click everything twice. The second click is dropped when the first one has already changed what lies under
 * the pointer: it would end what has just begun, or answer a question that nobody has read.
 */
export function ignoreStrayClicks(page: Window): () => void {
  const listening = new AbortController()
  let first: { control: Element; label?: string } | undefined

  function judge(event: MouseEvent) {
    const control = controlAt(event.target)
    // Keys and programs click without a count.
    if (event.detail <= 1) {
      if (event.type === 'mousedown') first = control ? { control, label: labelOf(control) } : undefined
      return
    }
    if (event.type === 'mousedown' && !marksWords(event)) event.preventDefault()
    if (!first || (control === first.control && labelOf(control) === first.label)) return
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  for (const name of ['mousedown', 'mouseup', 'click', 'dblclick'] as const) {
    page.addEventListener(name, judge, { capture: true, signal: listening.signal })
  }
  return () => listening.abort()
}
