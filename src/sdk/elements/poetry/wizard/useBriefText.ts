/*
 * Holds a text that is blanked after two seconds. A new text restarts the count, an empty one
 * starts none, and unmounting stops the timer.
 */
import { useCallback, useEffect, useRef, useState } from 'react'

const SHOWN_FOR_MS = 2000

/** A text that goes by itself. */
export function useBriefText() {
  const [text, setText] = useState('')
  const timer = useRef<ReturnType<typeof setTimeout>>()
  const show = useCallback((next: string) => {
    clearTimeout(timer.current)
    setText(next)
    if (next) timer.current = setTimeout(() => setText(''), SHOWN_FOR_MS)
  }, [])
  useEffect(() => () => clearTimeout(timer.current), [])
  return [text, show] as const
}
