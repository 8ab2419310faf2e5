import { createContext, useContext, useEffect, useRef, useState } from 'react'
import type { EqualityTest, StoreApi } from '../types'
import { sameValue, shallowEqual } from './equality'

/** Components below hear of no changes as long as it is true. */
export const FrozenContext = createContext(false)

/** The selected part of a store. A component keeps the selector of its first drawing; a `key` renews it. */
export function useStoreSelector<State, Value>(
  store: StoreApi<State>,
  select: (state: State) => Value,
  isEqual?: EqualityTest<Value>,
): Value {
  const [value, setValue] = useState(() => select(store.get()))
  const last = useRef(value)
  const isFrozen = useContext(FrozenContext)

  useEffect(() => {
    if (isFrozen) return
    const test = isEqual === null ? sameValue : (isEqual ?? shallowEqual)
    const compare = () => {
      const next = select(store.get())
      if (test(last.current, next)) return
      last.current = next
      setValue(() => next)
    }
    const stop = store.onChange(compare)
    compare() // What changed since the last drawing was not heard.
    return stop
    // eslint-disable-next-line react-hooks/exhaustive-deps -- the first selector stays
  }, [isFrozen])

  return value
}
