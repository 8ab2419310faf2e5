import { useEffect, type RefObject } from 'react'

const presses = ['mousedown', 'touchstart'] as const
const stopHere = (event: Event) => event.stopPropagation()

/**
 * Presses on this box neither select and drag elements nor draw on the slide below it. Views inside it hear them in the
 * capture phase only.
 */
export function usePressShield(box: RefObject<HTMLElement>, isUp = true) {
  useEffect(() => {
    if (!isUp) return undefined
    const node = box.current!
    for (const press of presses) node.addEventListener(press, stopHere)
    return () => {
      for (const press of presses) node.removeEventListener(press, stopHere)
    }
  }, [box, isUp])
}
