import { useLayoutEffect, useRef } from 'react'
import { useService } from '../../kernel/di/useService'
import { IRefContainer } from '../../kernel/ids/IRefContainer'

/** A ref that services can reach under the key while the component is mounted. */
export function useRegisteredRef(key: string) {
  const refs = useService(IRefContainer)
  const ref = useRef<HTMLDivElement>(null)
  // Early enough for the effects of the views inside.
  useLayoutEffect(() => {
    refs.saveRef(key, ref)
    return () => refs.removeRef(key)
  }, [refs, key])
  return ref
}
