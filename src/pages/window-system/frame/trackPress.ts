import { isInNoDragRegion } from './dragRegions'

/** How long after the release a click may still belong to the drag. */
const clickDelayMs = 10

interface PressHandlers {
  /** Answers whether the press may become a drag. */
  onPress(): boolean
  /** How far the pointer went on the screen since the last call. */
  onMove?(dx: number, dy: number, event: PointerEvent): void
  onRelease?(): void
}

/** Follows presses inside an element over the whole page. The click that ends a drag reaches nobody. */
export function trackPress(element: HTMLElement, { onPress, onMove, onRelease }: PressHandlers): () => void {
  const page = element.ownerDocument.defaultView!
  const listening = new AbortController()
  const everywhere = { capture: true, signal: listening.signal }
  let last: { x: number; y: number } | undefined
  let hasMoved = false

  element.addEventListener(
    'pointerdown',
    (event) => {
      if (!isInNoDragRegion(event.target) && onPress()) last = { x: event.screenX, y: event.screenY }
    },
    { signal: listening.signal },
  )
  page.addEventListener(
    'pointermove',
    (event) => {
      if (!last) return
      const [dx, dy] = [event.screenX - last.x, event.screenY - last.y]
      if (dx === 0 && dy === 0) return
      hasMoved = true
      last = { x: event.screenX, y: event.screenY }
      onMove?.(dx, dy, event)
    },
    everywhere,
  )
  page.addEventListener(
    'pointerup',
    () => {
      if (!last) return
      last = undefined
      setTimeout(() => (hasMoved = false), clickDelayMs)
      onRelease?.()
    },
    everywhere,
  )
  element.addEventListener(
    'click',
    (event) => {
      if (!hasMoved) return
      hasMoved = false
      event.stopPropagation()
    },
    everywhere,
  )
  return () => listening.abort()
}
