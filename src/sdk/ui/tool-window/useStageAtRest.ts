import { useEffect } from 'react'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'

/** While a dialog is open, the stage takes neither keys nor what is pasted. */
export function useStageAtRest(onReset: () => void) {
  useEffect(() => {
    const subscription = serviceAccessor.stageService.onReset(onReset)
    return () => subscription.dispose()
  }, [onReset])
  useEffect(() => {
    const { stageService } = serviceAccessor
    const stop = (event: Event) => event.stopPropagation()
    stageService.disableShortcuts()
    document.body.addEventListener('paste', stop)
    return () => {
      document.body.removeEventListener('paste', stop)
      stageService.enableShortcuts()
    }
  }, [])
}
