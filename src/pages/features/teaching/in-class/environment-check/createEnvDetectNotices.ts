import { getDelayNoticeId, getOfflineNoticeId, type TeachingDevice, TeachingNoticeType } from '@pages/classroom'
import type { GlobalStoreState } from '@pages/stores/global'
import type { DelayRow } from './delayRows'

type NoticeStore = { get(): Pick<GlobalStoreState, 'inClassInfo' | 'pushTeachingNotice' | 'removeTeachingNotice'> }

/** Until then, devices are still coming in. */
const settledSeconds = 600

/** Tells the teacher of delayed and lost devices once the class has settled. */
export function createEnvDetectNotices(store: NoticeStore, lastDelayCount: () => number) {
  let hasToldDelay = false
  const isSettled = () => (store.get().inClassInfo?.teachingDuration ?? 0) > settledSeconds

  return {
    updateDelayNotice({ length: count }: DelayRow[]) {
      const id = getDelayNoticeId()
      if (count === 0 || !isSettled()) return store.get().removeTeachingNotice(id)
      // A notice that the teacher has closed comes back only with news.
      if (hasToldDelay && count === lastDelayCount()) return
      hasToldDelay = true
      const message = `检测到 ${count} 台设备屏幕延迟，可尝试重连设备网络`
      store.get().pushTeachingNotice({ id, message, type: TeachingNoticeType.delay })
    },
    updateOfflineNotice({ length: count }: TeachingDevice[]) {
      const id = getOfflineNoticeId()
      if (count === 0 || !isSettled()) return store.get().removeTeachingNotice(id)
      store.get().pushTeachingNotice({ id, message: `检测到 ${count} 台设备已离线`, type: TeachingNoticeType.offline })
    },
  }
}
