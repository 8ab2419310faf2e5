import { type RefObject, useCallback, useEffect, useState } from 'react'

/** Shows another cursor over an element, also where a drag region would keep its own. */
export function useHoverCursor(element?: RefObject<HTMLElement | null>, cursor = 'pointer') {
  const [target, setTarget] = useState<HTMLElement | null>(null)

  useEffect(() => {
    const hovered = target ?? element?.current
    if (!hovered) return
    const show = () => (hovered.style.cursor = cursor)
    const reset = () => (hovered.style.cursor = 'default')
    hovered.addEventListener('mouseenter', show)
    hovered.addEventListener('mouseleave', reset)
    return () => {
      hovered.removeEventListener('mouseenter', show)
      hovered.removeEventListener('mouseleave', reset)
    }
  }, [target, element, cursor])

  return { setRef: useCallback((next: HTMLElement | null) => setTarget(next), []) }
}
