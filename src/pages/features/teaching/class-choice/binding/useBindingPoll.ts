import { useEffect } from 'react'
import { GlobalStore } from '@pages/stores/global'

/** Asks which school this computer belongs to, at once and again while the view is open. */
export function useBindingPoll(intervalMs: number, beforeAsking?: () => void) {
  useEffect(() => {
    const ask = () => {
      beforeAsking?.()
      void GlobalStore.get().fetchBindingUnitInfo()
    }
    ask()
    const timer = setInterval(ask, intervalMs)
    return () => clearInterval(timer)
  }, [intervalMs, beforeAsking])
}
