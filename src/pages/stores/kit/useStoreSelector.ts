import { useEffect, useRef, useState } from 'react'
import type { EqualityTest, StoreApi } from '../types'
import { sameValue, shallowEqual } from './equality'

/** The selected part of a store. A component keeps the selector of its first drawing; a `key` renews it. */
export function useStoreSelector<State, Value>(
  store: StoreApi<State>,
  select: (state: State) => Value,
  isEqual?: EqualityTest<Value>,
): Value {
  const [value, setValue] = useState(() => select(store.get()))
  const last = useRef(value)

  useEffect(() => {
    const test = isEqual === null ? sameValue : (isEqual ?? shallowEqual)
    const compare = () => {
      const next = select(store.get())
      if (test(last.current, next)) return
      last.current = next
      setValue(() => next)
    }
    const stop = store.onChange(compare)
    compare() // What changed since the first drawing was not heard.
    return stop
    // eslint-disable-next-line react-hooks/exhaustive-deps -- the first selector stays
  }, [])

  return value
}
