import { TeachingActivityType } from '@pages/classroom'
import type { ActivityManager } from '../activityManager'
import type { ActivityTools } from '../activityTools'

interface StudentNotice {
  teachingDeviceUid?: string
}

/** What students ask of the activities by themselves. */
export function activityNotifyHandlers(
  { quickActivity }: Pick<ActivityManager, 'quickActivity'>,
  { store }: Pick<ActivityTools, 'store'>,
): Record<string, (notice: StudentNotice) => void> {
  const hand = (action: 'join' | 'exit') => (notice: StudentNotice) => {
    const { teachingDevices } = store.get()
    const device = teachingDevices.find(({ teachingDeviceUid }) => teachingDeviceUid === notice.teachingDeviceUid)
    if (device) void quickActivity(action, [device], TeachingActivityType.handsUp)
  }
  return { 'student.handsUp.request': hand('join'), 'student.handsUp.cancel': hand('exit') }
}
