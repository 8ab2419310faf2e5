import { throttle } from 'lodash-es'
import { useMemo } from 'react'

const limitMs = 1000

/** Of a burst of double-clicks the first one opens something. */
export const useOpenLimit = () =>
  useMemo(() => throttle((open: () => void) => open(), limitMs, { trailing: false }), [])
