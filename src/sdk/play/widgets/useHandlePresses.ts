import { useEffect, useRef, type RefObject } from 'react'

/** Hands on presses on handles by their "data-pos". None reaches the stage, which listens to native events. */
export function useHandlePresses(layer: RefObject<HTMLElement>, onPress: (pos: string) => void) {
  const latest = useRef(onPress)
  useEffect(() => {
    latest.current = onPress
  })
  useEffect(() => {
    const press = (event: Event) => {
      event.stopPropagation()
      const { pos } = (event.target as HTMLElement).dataset
      if (!pos) return
      // Else the page scrolls, and the browser makes a press of the mouse out of the touch.
      if (event.type === 'touchstart') event.preventDefault()
      latest.current(pos)
    }
    const node = layer.current!
    node.addEventListener('mousedown', press)
    node.addEventListener('touchstart', press, { passive: false })
    return () => {
      node.removeEventListener('mousedown', press)
      node.removeEventListener('touchstart', press)
    }
  }, [layer])
}
