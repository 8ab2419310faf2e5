import type { ReactNode } from 'react'
import { createRoot, type Root } from 'react-dom/client'
import { ToastItem } from './ToastItem'

export interface ToastOptions {
  /** Without it nothing is shown. */
  msg?: ReactNode
  /** Pixels or a CSS length. */
  top?: number | string
  left?: number | string
  /** Milliseconds until it fades away, 3000 by default. 0: it stays until the next toast. */
  duration?: number
  className?: string
  /** Where the page's toasts are put. Only the first toast decides it. */
  container?: HTMLElement
}

export interface Toast {
  /** Removes the toast that is on screen, whichever it is. */
  destroy: () => void
}

export interface ToastPlace {
  top?: number | string
  left?: number | string
}

/** A pause between two toasts shows that the second is a new one. */
const pauseMs = 100

/** A general message leaves the word to whoever knows more: to those who speak so long after it, or before. */
const yieldMs = 150
const recentMs = 500

let holder: Root | undefined
let globalPlace: ToastPlace = {}
let shown = 0
let askedAt = -Infinity

function createHolder(container = document.body) {
  return createRoot(container.appendChild(document.createElement('div')))
}

export function removeToast() {
  holder?.render(null)
}

/** One toast is on screen at a time: a new one takes the place of the old. */
export function showToast(options?: ToastOptions): Toast | undefined {
  if (!options?.msg) return
  askedAt = performance.now()
  const { msg, container, top, left, duration, className } = options
  holder ??= createHolder(container)
  removeToast()
  setTimeout(() => {
    holder?.render(
      <ToastItem
        key={++shown}
        msg={msg}
        top={top || globalPlace.top}
        left={left || globalPlace.left}
        duration={duration}
        className={className}
        onGone={removeToast}
      />,
    )
  }, pauseMs)
  return { destroy: removeToast }
}

/** Does something that shows a toast, unless the page shows another one at the same time. */
export function yieldToToasts(show: () => void) {
  const since = performance.now() - recentMs
  setTimeout(() => askedAt < since && show(), yieldMs)
}

/** Where toasts of this page stand that name no place of their own. */
export function setToastPlace(place: ToastPlace) {
  globalPlace = { ...globalPlace, ...place }
}
