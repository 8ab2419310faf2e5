import { useCallback, useEffect, useRef, useState } from 'react'
import { poetryLogger } from '../poetryLogger'

/** What the service answers once the view is shown. When it doesn't, `load` asks again. */
export function useFetched<Value>(fetchValue: () => Promise<Value>) {
  const fetching = useRef(fetchValue)
  const [value, setValue] = useState<Value>()
  const [hasFailed, setHasFailed] = useState(false)

  const ask = useCallback(async () => {
    try {
      const fetched = await fetching.current()
      setValue(fetched)
      return fetched
    } catch (error) {
      poetryLogger().warn('The service of classical works did not answer.', error)
      setHasFailed(true)
      return undefined
    }
  }, [])
  useEffect(() => void ask(), [ask])

  /** Answers the value, too. */
  const load = () => {
    setHasFailed(false)
    return ask()
  }
  return { value, hasFailed, load }
}
