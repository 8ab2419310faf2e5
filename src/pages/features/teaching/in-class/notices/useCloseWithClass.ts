import { useEffect, useRef } from 'react'

/** A class may end elsewhere while a dialog is open. The next one would begin with it. */
export function useCloseWithClass(close: () => void) {
  const latest = useRef(close)
  useEffect(() => {
    latest.current = close
  })
  useEffect(() => () => latest.current(), [])
}
