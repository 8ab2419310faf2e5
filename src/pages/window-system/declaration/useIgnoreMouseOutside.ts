import { throttle } from 'lodash-es'
import { type RefObject, useEffect } from 'react'

const repeatMs = 300

/** Lets the mouse reach what lies below the host page, except over this element. */
export function useIgnoreMouseOutside(element: RefObject<HTMLElement | null>, isOn: boolean) {
  useEffect(() => {
    const target = element.current
    if (!isOn || !target) return
    const catchMouse = () => window.mixWindow?.setIgnoreMouse(false)
    // The host window may have lost the setting meanwhile.
    const keepCatching = throttle(catchMouse, repeatMs, { trailing: false })
    const letThrough = () => {
      keepCatching.cancel()
      window.mixWindow?.setIgnoreMouse(true)
    }
    target.addEventListener('mouseenter', catchMouse)
    target.addEventListener('mousemove', keepCatching)
    target.addEventListener('mouseleave', letThrough)
    return () => {
      keepCatching.cancel()
      target.removeEventListener('mouseenter', catchMouse)
      target.removeEventListener('mousemove', keepCatching)
      target.removeEventListener('mouseleave', letThrough)
    }
  }, [element, isOn])
}
