import type { ReactNode } from 'react'
import { flushSync } from 'react-dom'
import { createRoot, type Root } from 'react-dom/client'

const roots = new WeakMap<HTMLElement, Root>()
/** Markup that lies beside the view, until the next view takes its place. */
const overlays = new WeakMap<HTMLElement, HTMLElement>()

/** Shows a view in the container, in the place of all that it held. When this returns, the view is in the page. */
export function showView(container: HTMLElement, view: ReactNode) {
  overlays.get(container)?.remove()
  let root = roots.get(container)
  if (!root) {
    container.replaceChildren()
    roots.set(container, (root = createRoot(container)))
  }
  flushSync(() => root.render(view))
}

export function removeView(container: HTMLElement) {
  const root = roots.get(container)
  if (root) flushSync(() => root.render(null))
}

/** Puts markup in the place of the container's view. */
export function showMarkup(container: HTMLElement, markup: string) {
  removeView(container)
  overlays.get(container)?.remove()
  const overlay = document.createElement('div')
  overlay.innerHTML = markup
  overlays.set(container, overlay)
  container.append(overlay)
}
