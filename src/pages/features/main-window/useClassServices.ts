import { useEffect } from 'react'
import { checkTeachingStatus } from '@pages/session'
import { GlobalStore } from '@pages/stores/global'
import { mainTabRoutes } from '@pages/ui-kit'
import { classServices } from './classServices'

/** Runs the class of this computer while the page is there. It may have ended elsewhere since the last start. */
export function useClassServices() {
  useEffect(() => {
    let isGone = false
    const start = () => {
      if (!isGone) classServices.start()
    }
    checkTeachingStatus().then(start, start)
    void GlobalStore.get().fetchWorkspaceClasses()
    GlobalStore.set({ currentMainTabKey: mainTabRoutes.instruction })
    return () => {
      isGone = true
      classServices.stop()
    }
  }, [])
}
