import { useState } from 'react'

/** State that starts as the given value and takes it again each time it changes. */
export function useFollowingState<Value>(given: Value) {
  const [followed, setFollowed] = useState(given)
  const [state, setState] = useState(given)
  if (followed !== given) {
    setFollowed(given)
    setState(given)
  }
  return [state, setState] as const
}
