const DOUBLE_TAP_MS = 400

/** A handler for single taps that answers to a double one. */
export function imitateDblClick<E extends Event>(
  callback: (event: E) => void,
  { isPreventDefault = false, isStopPropagation = false } = {},
): (event: E) => void {
  let lastTap = 0
  return (event) => {
    const now = Date.now()
    if (now - lastTap >= DOUBLE_TAP_MS) {
      lastTap = now
      return
    }
    lastTap = 0
    if (isPreventDefault) event.preventDefault()
    if (isStopPropagation) event.stopPropagation()
    callback(event)
  }
}
