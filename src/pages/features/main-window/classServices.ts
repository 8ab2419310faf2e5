import { ClipboardClient } from '@pages/channels'
import { teachingDance } from '@pages/session'
import { GlobalStore } from '@pages/stores/global'

/** What runs a class in this page. */
export const classServices = {
  start() {
    teachingDance.init()
    if (GlobalStore.get().isTeaching()) teachingDance.startDance(true)
  },
  stop() {
    ClipboardClient.stop().catch(() => {}) // Nothing was shared.
    teachingDance.stopDance()
    teachingDance.destroy()
  },
}
