import { isEqual } from 'lodash-es'
import { useEffect, useLayoutEffect, useReducer, useRef } from 'react'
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

/**
 * What `read` gives. After an event it is read once more, as soon as the next frame stands, and the view is drawn again
 * only if something differs: typing doesn't wait for the tools around the text.
 */
export function useShown<Value>(read: () => Value, ...events: Event[]): Value {
  const redraw = useReducer((count: number) => count + 1, 0)[1]
  const shown = read()
  const latest = useRef({ read, shown })
  useLayoutEffect(() => {
    latest.current = { read, shown }
  })
  useEffect(() => {
    let frame: number | undefined
    let timer: ReturnType<typeof setTimeout> | undefined
    const look = () => {
      frame = undefined
      if (!isEqual(latest.current.read(), latest.current.shown)) redraw()
    }
    const lookLater = () => {
      frame ??= requestAnimationFrame(() => (timer = setTimeout(look)))
    }
    const subscriptions = events.map((subscribe) => subscribe(lookLater))
    // What the view tells of may be on its way: the text of a new element, for example.
    lookLater()
    return () => {
      subscriptions.forEach((subscription) => subscription.dispose())
      if (frame !== undefined) cancelAnimationFrame(frame)
      clearTimeout(timer)
    }
    // oxlint-disable-next-line react/exhaustive-deps
  }, [])
  return shown
}
