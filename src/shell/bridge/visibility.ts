/**
 * The browser calls the page of a hidden window visible. Pages that pause while nobody sees them ask `document.hidden`, so
 * it follows what the desktop process says.
 */
export function followVisibility(isVisible: boolean, onChange: (listener: (isVisible: boolean) => void) => void) {
  // On the prototype: the first document of a window gives way to the loaded one.
  Object.defineProperties(Document.prototype, {
    hidden: { configurable: true, get: () => !isVisible },
    visibilityState: { configurable: true, get: () => (isVisible ? 'visible' : 'hidden') },
  })
  onChange((now) => {
    if (now === isVisible) return
    isVisible = now
    document.dispatchEvent(new Event('visibilitychange', { bubbles: true }))
  })
}
