import { useEffect, useReducer } from 'react'
import type { IDisposable } from '../kernel/base/Disposable'

type Event = (listener: () => void) => IDisposable

/** Draws the view again whenever one of the events fires. The events of a view never change. */
export function useRedrawOn(...events: Event[]) {
  const redraw = useReducer((count: number) => count + 1, 0)[1]
  useEffect(() => {
    const subscriptions = events.map((subscribe) => subscribe(redraw))
    return () => subscriptions.forEach((subscription) => subscription.dispose())
    // oxlint-disable-next-line react/exhaustive-deps
  }, [])
}
