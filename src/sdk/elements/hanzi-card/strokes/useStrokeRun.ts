import { useCallback, useEffect, useRef, useState } from 'react'

/** Strokes that are written one after the other, counted from 0. The ones before them are there already. */
export interface StrokeRun {
  kind: 'all' | 'step'
  first: number
  last: number
}

const HIDE_AFTER_MS = 200

/** Writes a character in one go, or one stroke at each call. While somebody types in its cell it isn't written. */
export function useStrokeRun(strokeCount: number, hasCaret: boolean) {
  const [run, setRun] = useState<StrokeRun>()
  const [ended, setEnded] = useState<StrokeRun>()
  const hiding = useRef<ReturnType<typeof setTimeout>>()
  if (hasCaret && run) setRun(undefined)

  const start = (next: StrokeRun) => {
    clearTimeout(hiding.current)
    setRun(next)
  }
  const stop = useCallback(() => setRun(undefined), [])
  useEffect(() => {
    document.addEventListener('visibilitychange', stop)
    return () => {
      document.removeEventListener('visibilitychange', stop)
      clearTimeout(hiding.current)
    }
  }, [stop])

  const last = strokeCount - 1
  return {
    run,
    writeAll: () => start({ kind: 'all', first: 0, last }),
    writeNext() {
      const isStep = run?.kind === 'step'
      if (isStep && run !== ended) return
      const next = isStep && run.last < last ? run.last + 1 : 0
      start({ kind: 'step', first: next, last: next })
    },
    onEnd(endedRun: StrokeRun) {
      setEnded(endedRun)
      if (endedRun.last === last) hiding.current = setTimeout(stop, HIDE_AFTER_MS)
    },
  }
}
