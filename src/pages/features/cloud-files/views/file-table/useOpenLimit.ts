import { useCallback, useRef } from 'react'

const limitMs = 1000

/** Of a burst of double-clicks on one row the first opens it. */
export function useOpenLimit() {
  const last = useRef({ uid: '', at: -Infinity })
  return useCallback((uid: string, open: () => void) => {
    const at = performance.now()
    if (uid === last.current.uid && at - last.current.at < limitMs) return
    last.current = { uid, at }
    open()
  }, [])
}
