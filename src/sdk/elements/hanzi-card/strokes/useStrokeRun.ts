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
  const hideDrawBlock = useCallback(() => setRun(undefined), [])
  useEffect(() => {
    document.addEventListener('visibilitychange', hideDrawBlock)
    return () => {
      document.removeEventListener('visibilitychange', hideDrawBlock)
      clearTimeout(hiding.current)
    }
  }, [hideDrawBlock])

  const last = strokeCount - 1
  return {
    run,
    drawAllStroke: () => start({ kind: 'all', first: 0, last }),
    drawStrokeByStep() {
      const isStep = run?.kind === 'step'
      if (isStep && run !== ended) return
      const next = isStep && run.last < last ? run.last + 1 : 0
      start({ kind: 'step', first: next, last: next })
    },
    drawStrokeEnd(endedRun: StrokeRun) {
      setEnded(endedRun)
      if (endedRun.last === last) hiding.current = setTimeout(hideDrawBlock, HIDE_AFTER_MS)
    },
  }
}
