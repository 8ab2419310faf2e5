import type { ChildWindowObject } from '../types'
import { createNativeDrag } from './nativeDrag'

const regionOf = (pressed: EventTarget | null) => (pressed as Element | null)?.closest?.('.app-window-drag, .noDrag')

/** Buttons and fields in a title bar are pressed without moving the window. */
export const isInNoDragRegion = (pressed: EventTarget | null) =>
  Boolean(regionOf(pressed)?.classList.contains('noDrag'))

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
      if (event.button !== 0 || !regionOf(event.target) || isInNoDragRegion(event.target)) return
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
