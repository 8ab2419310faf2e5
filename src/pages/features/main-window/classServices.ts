// Closes the boards when the class ends.
import '@pages/features/board'
import { ClipboardClient } from '@pages/channels'
import { DiscussionService } from '@pages/features/discussion'
import { InteractionStore } from '@pages/features/interaction'
import { ScreenRecordService } from '@pages/features/screen-record'
import { closeFullscreenPreview, DeviceManager, provideClassPartners } from '@pages/features/teaching/devices'
import { provideInClassPartners } from '@pages/features/teaching/in-class'
import { provideClassServices, teachingDance } from '@pages/session'
import { GlobalStore } from '@pages/stores/global'

provideClassServices({
  deviceManager: DeviceManager,
  discussionService: DiscussionService,
  interactionStore: InteractionStore.get(),
  closeFullscreenPreview,
})
provideClassPartners({ discussion: DiscussionService, screenRecord: ScreenRecordService })
provideInClassPartners({ discussion: DiscussionService })

/** What runs a class in this page. */
export const classServices = {
  start() {
    teachingDance.init()
    if (GlobalStore.get().isTeaching()) teachingDance.startDance(true)
    DeviceManager.init()
    DiscussionService.start()
    ScreenRecordService.init()
  },
  stop() {
    ClipboardClient.stop().catch(() => {}) // Nothing was shared.
    DeviceManager.destroy()
    teachingDance.stopDance()
    teachingDance.destroy()
  },
}
