import { useEffect, useRef } from 'react'

/**
 * Tells whether the component is still there. An answer may come when the teacher has left the dialog that waits for it,
 * and it must not close the next one.
 */
export function useIsOpen(): () => boolean {
  const isOpen = useRef(true)
  useEffect(() => () => void (isOpen.current = false), [])
  return () => isOpen.current
}
