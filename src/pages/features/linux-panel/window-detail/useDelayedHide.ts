import { useCallback, useEffect, useRef } from 'react'
import type { ChildWindowObject } from '@pages/window-system'

const graceMs = 500

/** Hides a window at once or after a grace, in which the pointer may come back. `onHide` has to keep its identity. */
export function useDelayedHide(currentWindow: ChildWindowObject, onHide: () => void) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const stay = useCallback(() => clearTimeout(timer.current), [])
  const hide = useCallback(() => {
    stay()
    currentWindow.hide()
    onHide()
  }, [currentWindow, onHide, stay])
  const hideSoon = useCallback(() => {
    stay()
    timer.current = setTimeout(hide, graceMs)
  }, [hide, stay])
  useEffect(() => stay, [stay])
  return { hide, hideSoon, stay }
}
