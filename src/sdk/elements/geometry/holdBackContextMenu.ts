const HOLD_MS = 200

/** The right button that ends a mode opens no menu. Some systems open it at the press, others at the release. */
export function holdBackContextMenu() {
  const holding = new AbortController()
  const holdBack = (event: Event) => {
    event.preventDefault()
    event.stopPropagation()
  }
  document.addEventListener('contextmenu', holdBack, { capture: true, signal: holding.signal })
  setTimeout(() => holding.abort(), HOLD_MS)
}
