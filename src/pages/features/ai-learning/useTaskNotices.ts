import { useEffect } from 'react'
import { YkrClient } from '@pages/channels'
import { GlobalStore } from '@pages/stores/global'

/** Tells the students of the class when the site says that a task was published. */
export function useTaskNotices(siteUrl: string) {
  useEffect(() => {
    function tellStudents({ origin, data }: MessageEvent) {
      const { isTeaching, getOnlineDevices } = GlobalStore.get()
      if (origin !== new URL(siteUrl).origin || data !== 'publishTask' || !isTeaching()) return
      const uids = getOnlineDevices().map(({ teachingDeviceUid }) => teachingDeviceUid)
      // Who doesn't hear of it finds the task on the site.
      YkrClient.forwardToStudent('teacher.remoteControl.aliLearn.newTask', uids, null).catch(() => {})
    }
    window.addEventListener('message', tellStudents)
    return () => window.removeEventListener('message', tellStudents)
  }, [siteUrl])
}
