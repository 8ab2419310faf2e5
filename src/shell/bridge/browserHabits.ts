// Keys by which a browser opens, closes, reloads, searches or enlarges pages. Ctrl+plus would enlarge all windows, for good.
const ctrlKeys = new Set('ntwurpsofghjdkle+-=0'.split(''))
const plainKeys = new Set(['F1', 'F3', 'F5', 'F6', 'F7', 'F11', 'F12'])
const altKeys = new Set(['ArrowLeft', 'ArrowRight', 'Home', 'd', 'e', 'f'])

const isBrowserKey = (event: KeyboardEvent) => {
  if (event.ctrlKey || event.metaKey)
    return (
      ctrlKeys.has(event.key.toLowerCase()) ||
      (event.shiftKey && event.key !== 'Tab' && /^[bcimnty]$/i.test(event.key)) ||
      plainKeys.has(event.key)
    )
  return event.altKey ? altKeys.has(event.key) : plainKeys.has(event.key)
}

/** A window of the app doesn't behave like a browser. Pages still hear the keys and may use them. */
export function stopBrowserHabits() {
  window.addEventListener('keydown', (event) => isBrowserKey(event) && event.preventDefault(), true)

  // Hearing the wheel all the time would slow down scrolling, so only while Ctrl is held.
  const stopZoom = (event: WheelEvent) => event.ctrlKey && event.preventDefault()
  window.addEventListener('keydown', (event) => {
    if (event.key === 'Control') window.addEventListener('wheel', stopZoom, { passive: false, capture: true })
  })
  window.addEventListener('keyup', (event) => {
    if (event.key === 'Control') window.removeEventListener('wheel', stopZoom, true)
  })

  // Makes the browser ask before it closes the window. The question goes to the desktop process, never to the user.
  window.addEventListener('beforeunload', (event) => event.preventDefault())
}
