import { TeachingActivityType } from '@pages/classroom'
import type { ActivityManager } from '../activityManager'
import type { ActivityTools } from '../activityTools'

/** What students ask of the activities by themselves. */
export function followHands(
  { quickActivity }: Pick<ActivityManager, 'quickActivity'>,
  { store, settings, ws, ykr }: Pick<ActivityTools, 'store' | 'settings' | 'ws' | 'ykr'>,
): (() => void)[] {
  function move(method: string | undefined, teachingDeviceUid: unknown) {
    const isUp = method === 'student.handsUp.request'
    if (!isUp && method !== 'student.handsUp.cancel') return
    if (isUp && !settings().forStudentSetting.studentHandsUpEnabled) return
    const device = store.get().teachingDevices.find((one) => one.teachingDeviceUid === teachingDeviceUid)
    if (device) void quickActivity(isUp ? 'join' : 'exit', [device], TeachingActivityType.handsUp)
  }
  return [
    // The classroom service itself names the device whose hand it tells of.
    ws.on('Message', (message) => move(message?.method, message?.param?.teachingDeviceUid)),
    // A student's message may name any device; only the sender's own hand moves.
    ykr.onReceiveStudentNotify(({ method }, sender) => move(method, sender.teachingDeviceUid)),
  ]
}
