// Closes the boards when the class ends.
import '@pages/features/board'
import { ClipboardClient } from '@pages/channels'
import { clipboardSharingHelper } from '@pages/features/clipboard-sharing'
import { DiscussionService } from '@pages/features/discussion'
import { examNotifier, startExamsCacheStorage } from '@pages/features/exams'
import { globalMessageClient } from '@pages/features/global-message'
import { InteractionStore } from '@pages/features/interaction'
import { ScreenRecordService } from '@pages/features/screen-record'
import { ActivityManager, provideClipboardSharing } from '@pages/features/teaching/activities'
import { closeFullscreenPreview, DeviceManager, provideClassPartners } from '@pages/features/teaching/devices'
import { provideInClassPartners, provideRunningExam } from '@pages/features/teaching/in-class'
import { clearFileState } from '@pages/files'
import { provideClassServices, teachingDance } from '@pages/session'
import { GlobalStore } from '@pages/stores/global'
import { speakWhileHidden } from '@pages/ui-kit'

provideClassServices({
  activityManager: ActivityManager,
  deviceManager: DeviceManager,
  discussionService: DiscussionService,
  interactionStore: InteractionStore.get(),
  clearCloudFiles: clearFileState,
  closeFullscreenPreview,
})
provideClassPartners({
  activities: ActivityManager,
  discussion: DiscussionService,
  screenRecord: ScreenRecordService,
  examNotifier,
})
provideInClassPartners({
  activityEvents: ActivityManager.emitter,
  clipboardSharing: clipboardSharingHelper,
  discussion: DiscussionService,
})
provideClipboardSharing(clipboardSharingHelper)
provideRunningExam(startExamsCacheStorage)

speakWhileHidden((msg) => globalMessageClient.message(msg, { type: 'warning', duration: 5000 }))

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
