import { useEffect, type RefObject } from 'react'

/** Keeps presses on a widget from the stage, which would take them for presses on the blank slide. */
export function useOwnPresses(widget: RefObject<HTMLElement>) {
  useEffect(() => {
    const keep = (event: Event) => event.stopPropagation()
    const node = widget.current!
    const types = ['mousedown', 'touchstart']
    for (const type of types) node.addEventListener(type, keep, { passive: true })
    return () => types.forEach((type) => node.removeEventListener(type, keep))
  }, [widget])
}
