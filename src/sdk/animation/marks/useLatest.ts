import { useCallback, useSyncExternalStore } from 'react'
import type { Event } from '../../kernel/base/Emitter'

/** Draws the view again when the value has changed after an event. `read` gives a plain value. */
export function useLatest<Told, Value extends string | boolean>(event: Event<Told>, read: () => Value): Value {
  const subscribe = useCallback(
    (listener: () => void) => {
      const subscription = event(listener)
      return () => subscription.dispose()
    },
    [event],
  )
  return useSyncExternalStore(subscribe, read)
}
