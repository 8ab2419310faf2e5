import { textFieldOf } from './isForArea'

const controlAt = (target: EventTarget | null) =>
  target instanceof Element ? target.closest('button, a, [role="button"], [role="menuitem"]') : null

/** What a control says, but for numbers: they may count the clicks. */
const labelOf = (control: Element) => control.textContent?.replace(/\d+/g, '')

/** Where the browser has a use for the second press: it marks a word that somebody may want to copy, or moves a slider. */
const isForBrowser = (event: MouseEvent) =>
  textFieldOf(event) !== null ||
  event.target instanceof HTMLInputElement ||
  (event.target instanceof Element && getComputedStyle(event.target).userSelect === 'text')

const isWithin = ({ left, top, right, bottom }: DOMRect, { clientX: x, clientY: y }: MouseEvent) =>
  x >= left && x <= right && y >= top && y <= bottom

/**
 * Many people click everything twice. The second click is dropped when the first one has already changed what lies under
 * the pointer: it would end what has just begun, or answer a question that nobody has read.
 */
export function ignoreStrayClicks(page: Window): () => void {
  const listening = new AbortController()
  let first: { control: Element; label?: string; place: DOMRect } | undefined
  let isStray = false

  function judge(event: MouseEvent) {
    const control = controlAt(event.target)
    // Keys and programs click without a count. Quick fingers are counted on although they have gone on to the next control.
    if (event.detail <= 1 || (first && !isWithin(first.place, event))) {
      if (event.type !== 'mousedown') return
      first = control ? { control, label: labelOf(control), place: control.getBoundingClientRect() } : undefined
      isStray = false
      return
    }
    if (event.type === 'mousedown' && !isForBrowser(event)) event.preventDefault()
    // Whoever has heard a press hears its end.
    if (event.type !== 'mouseup')
      isStray = first !== undefined && (control !== first.control || labelOf(control) !== first.label)
    if (!isStray) return
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  for (const name of ['mousedown', 'mouseup', 'click', 'dblclick'] as const) {
    page.addEventListener(name, judge, { capture: true, signal: listening.signal })
  }
  return () => listening.abort()
}
