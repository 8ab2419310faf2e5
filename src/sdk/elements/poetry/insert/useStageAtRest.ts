import { useEffect } from 'react'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'

/** While poems are looked for, the stage has no selection and takes neither keys nor what is pasted. */
export function useStageAtRest(onReset: () => void) {
  useEffect(() => {
    const subscription = serviceAccessor.stageService.onReset(onReset)
    return () => subscription.dispose()
  }, [onReset])
  useEffect(() => {
    const { stageService, selectionService } = serviceAccessor
    const stop = (event: Event) => event.stopPropagation()
    selectionService.clearActiveElements()
    stageService.disableShortcuts()
    document.body.addEventListener('paste', stop)
    return () => {
      document.body.removeEventListener('paste', stop)
      stageService.enableShortcuts()
    }
  }, [])
}
