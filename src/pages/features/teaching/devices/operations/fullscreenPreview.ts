import { TeachingActivityType } from '@pages/classroom'
import type { ChildWindowManager } from '@pages/window-system'
import { WindowKey } from '@shared/window-keys'
import type { DeviceTools } from '../manager/deviceTools'

const leaveAfterMs = 100

type PreviewTools = Pick<DeviceTools, 'store' | 'partners' | 'logger' | 'showMessage'> & {
  windows: Pick<ChildWindowManager, 'get'>
}

/** The view of students' screens that fills the teacher's. */
export function createFullscreenPreview({ store, partners, logger, showMessage, windows }: PreviewTools) {
  return {
    openFullscreenPreview() {
      const { getThumbnailStudent, updateThumbnailStatus } = store.get()
      if (getThumbnailStudent()?.teachingType === TeachingActivityType.teacher_broadcast) {
        showMessage({ msg: '需结束教师广播后才能查看' })
        return
      }
      updateThumbnailStatus(true)
      windows.get(WindowKey.main)?.setFullscreen(true)
    },

    closeFullscreenPreview() {
      const main = windows.get(WindowKey.main)
      const { thumbnailScreens, closeThumbnail } = store.get()
      if (!main?.isFullScreen()) {
        logger.info('[cancelFullscreen]', 'maybe screen display error')
        if (globalThis.GLOBAL_VARS?.platform === 'linux') main?.show()
        // The screens cover the main window at any size, and nothing else would take them away.
        if (thumbnailScreens.length === 0) return
      }
      closeThumbnail()
      setTimeout(() => {
        partners.screenRecord.clearRecords()
        main?.setFullscreen(false)
      }, leaveAfterMs)
    },
  }
}
