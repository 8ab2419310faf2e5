import { useEffect } from 'react'
import { checkTeachingStatus } from '@pages/session'
import { GlobalStore } from '@pages/stores/global'
import { mainTabRoutes } from '@pages/ui-kit'
import { withinTime } from '@shared/withinTime'
import { classServices } from './classServices'

const patienceMs = 2000

/** Runs the class of this computer while the page is there. It may have ended elsewhere since the last start. */
export function useClassServices() {
  useEffect(() => {
    let isGone = false
    const start = () => {
      if (!isGone) classServices.start()
    }
    // A cloud that takes its time can still end the class later.
    withinTime(checkTeachingStatus(), patienceMs).then(start, start)
    void GlobalStore.get().fetchWorkspaceClasses()
    GlobalStore.set({ currentMainTabKey: mainTabRoutes.instruction })
    return () => {
      isGone = true
      classServices.stop()
    }
  }, [])
}
