import { useEffect } from 'react'
import { GlobalStore } from '@pages/stores/global'

/** Asks which school this computer belongs to, at once and again while the view is open. */
export function useBindingPoll(intervalMs: number, beforeAsking?: () => void) {
  useEffect(() => {
    const ask = (isRepeated: boolean) => {
      beforeAsking?.()
      void GlobalStore.get().fetchBindingUnitInfo(isRepeated)
    }
    ask(false)
    const timer = setInterval(ask, intervalMs, true)
    return () => clearInterval(timer)
  }, [intervalMs, beforeAsking])
}
