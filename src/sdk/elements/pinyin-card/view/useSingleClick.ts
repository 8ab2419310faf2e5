import { useEffect, useRef, type MouseEvent } from 'react'

/** Leaves time for a second click. */
const WAIT_MS = 200
/** A pointer that moves further drags the element. */
const CLICK_RANGE = 5

/** Listeners for something that answers to a single click, but not to a double one or a drag. */
export function useSingleClick(action?: () => void) {
  const press = useRef({ x: 0, y: 0 })
  const timer = useRef<ReturnType<typeof setTimeout>>()
  useEffect(() => () => clearTimeout(timer.current), [])
  return {
    onMouseDown({ clientX, clientY }: MouseEvent) {
      press.current = { x: clientX, y: clientY }
    },
    onClick({ detail, clientX, clientY }: MouseEvent) {
      clearTimeout(timer.current)
      const isDrag = Math.hypot(clientX - press.current.x, clientY - press.current.y) > CLICK_RANGE
      if (detail === 1 && !isDrag && action) timer.current = setTimeout(action, WAIT_MS)
    },
  }
}
