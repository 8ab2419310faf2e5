import type { ReactNode } from 'react'
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { onTestFinished } from 'vitest'

/** Draws into the page until the test ends. */
export function draw(content: ReactNode) {
  const host = document.body.appendChild(document.createElement('div'))
  const root = createRoot(host)
  const redraw = (next: ReactNode) => flushSync(() => root.render(next))
  redraw(content)
  onTestFinished(() => {
    root.unmount()
    host.remove()
  })
  return { host, redraw }
}

/** The button, or other control, with that text or title, wherever on the page it stands. */
export function find(label: string): HTMLElement {
  const controls = [...document.querySelectorAll<HTMLElement>('button, label, [role=menuitem]')]
  const found = controls.find((control) => control.title === label || control.textContent?.trim() === label)
  if (!found) throw new Error(`No control is called "${label}".`)
  return found
}

export function click(target: string | Element) {
  const element = typeof target === 'string' ? find(target) : target
  flushSync(() => element.dispatchEvent(new MouseEvent('click', { bubbles: true })))
}

/** Where the focus is. Tells whether somebody took the key. */
export function press(key: string, options: KeyboardEventInit = {}): boolean {
  const event = new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true, ...options })
  return !flushSync(() => document.activeElement!.dispatchEvent(event))
}
