import { useCallback, useEffect, useRef, useState } from 'react'

/**
 * Calls `onAllLoaded` once, with the ids of the first rendering, when each of them has reported or has left the list.
 * Gives the function that the elements report to.
 */
export function useLoadTracker(ids: readonly string[], onAllLoaded: (ids: readonly string[]) => void) {
  const [expected] = useState(ids)
  const [pending] = useState(() => new Set(ids))
  const report = useRef(onAllLoaded)
  useEffect(() => {
    report.current = onAllLoaded
  })

  const settle = useCallback(
    (id: string) => {
      if (pending.delete(id) && pending.size === 0) report.current(expected)
    },
    [expected, pending],
  )

  useEffect(() => {
    if (pending.size === 0) return
    const present = new Set(ids)
    for (const id of pending) if (!present.has(id)) settle(id)
  })

  return settle
}
