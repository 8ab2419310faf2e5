import { ClipboardClient } from '@pages/channels'
import { getBoardController } from '@pages/features/board'
import { clipboardSharingHelper } from '@pages/features/clipboard-sharing'
import { DiscussionService } from '@pages/features/discussion'
import { examNotifier, startExamsCacheStorage } from '@pages/features/exams'
import { belowToolbar, globalMessageClient } from '@pages/features/global-message'
import { InteractionStore } from '@pages/features/interaction'
import { ScreenRecordService } from '@pages/features/screen-record'
import { ActivityManager } from '@pages/features/teaching/activities'
import { closeFullscreenPreview, DeviceManager, provideRunningClass } from '@pages/features/teaching/devices'
import { DeviceItemManager } from '@pages/features/teaching/seating'
import { clearFileState } from '@pages/files'
import { provideClassServices, teachingDance } from '@pages/session'
import { GlobalStore } from '@pages/stores/global'
import { speakWhileHidden } from '@pages/ui-kit'

provideRunningClass({
  activities: ActivityManager,
  activityEvents: ActivityManager.emitter,
  seating: DeviceItemManager,
  discussion: DiscussionService,
  clipboardSharing: clipboardSharingHelper,
  screenRecord: ScreenRecordService,
  exams: startExamsCacheStorage,
  examNotifier,
})
// What ends with the class, or with the teacher's login.
provideClassServices({
  activityManager: ActivityManager,
  deviceManager: DeviceManager,
  deviceItemManager: DeviceItemManager,
  discussionService: DiscussionService,
  getBoardController,
  interactionStore: InteractionStore.get(),
  clearCloudFiles: clearFileState,
  closeFullscreenPreview,
  clearMessages: globalMessageClient.clear,
})

speakWhileHidden((msg) => globalMessageClient.message(msg, { type: 'warning', duration: 5000, position: belowToolbar }))

/** What runs a class in this page. */
export const classServices = {
  start() {
    teachingDance.init()
    if (GlobalStore.get().isTeaching()) teachingDance.startDance(true)
    DeviceManager.init()
    ActivityManager.init()
    DiscussionService.start()
    ScreenRecordService.init()
  },
  stop() {
    ClipboardClient.stop().catch(() => {}) // Nothing was shared.
    DeviceManager.destroy()
    ActivityManager.destroy()
    teachingDance.stopDance()
    teachingDance.destroy()
  },
}
