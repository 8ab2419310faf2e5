// Closes the boards when the class ends.
import '@pages/features/board'
import { ClipboardClient } from '@pages/channels'
import { closeFullscreenPreview, DeviceManager } from '@pages/features/teaching/devices'
import { provideClassServices, teachingDance } from '@pages/session'
import { GlobalStore } from '@pages/stores/global'

provideClassServices({ deviceManager: DeviceManager, closeFullscreenPreview })

/** What runs a class in this page. */
export const classServices = {
  start() {
    teachingDance.init()
    if (GlobalStore.get().isTeaching()) teachingDance.startDance(true)
    DeviceManager.init()
  },
  stop() {
    ClipboardClient.stop().catch(() => {}) // Nothing was shared.
    DeviceManager.destroy()
    teachingDance.stopDance()
    teachingDance.destroy()
  },
}
