import type { ChildWindowObject } from '../types'
import { createNativeDrag } from './nativeDrag'

/** A press in a drag region moves the window, unless a no-drag region lies nearer to what was pressed. */
export function isInDragRegion(pressed: EventTarget | null): boolean {
  const region = (pressed as Element | null)?.closest?.('.app-window-drag, .noDrag')
  return Boolean(region) && !region!.classList.contains('noDrag')
}

/** Makes the elements with the class "app-window-drag" move the window. */
export function startDragRegions(currentWindow: ChildWindowObject): () => void {
  const drag = createNativeDrag(currentWindow)
  const listening = new AbortController()
  const options = { capture: true, signal: listening.signal }
  let isDragging = false

  const stop = () => {
    if (isDragging) drag.stop()
    isDragging = false
  }
  window.addEventListener(
    'pointerdown',
    (event) => {
      if (event.button !== 0 || !isInDragRegion(event.target)) return
      isDragging = true
      drag.start()
    },
    options,
  )
  window.addEventListener('pointerup', stop, options)
  window.addEventListener('pointercancel', stop, options)
  return () => {
    listening.abort()
    drag.dispose()
  }
}
