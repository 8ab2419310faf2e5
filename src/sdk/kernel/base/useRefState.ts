import { useCallback, useRef, useState } from 'react'

type Patch<S> = Partial<S> | ((previous: S) => Partial<S> | null | undefined)

/** State with a getter that never changes: a controller made on the first render reads today's state through it. */
export function useRefState<S extends object>(initial: S) {
  const [state, setState] = useState(initial)
  const latest = useRef(state)
  // Written while rendering, so that also what the children do in their first effects reads this state.
  // oxlint-disable-next-line react/refs
  latest.current = state

  const update = useCallback((patch: Patch<S> | null | undefined) => {
    setState((previous) => {
      const change = typeof patch === 'function' ? patch(previous) : patch
      return change ? { ...previous, ...change } : previous
    })
  }, [])
  const getLatest = useCallback(() => latest.current, [])

  return [state, update, getLatest] as const
}
