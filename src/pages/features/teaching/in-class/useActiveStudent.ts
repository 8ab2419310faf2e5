import { useEffect } from 'react'
import { type TeachingActivityMember, TeachingActivityType } from '@pages/classroom'
import { type ActivityEvents, type RunningActivity, runningClass } from '@pages/features/teaching/devices'
import { GlobalStore } from '@pages/stores/global'
import { ChildWindowManager } from '@pages/window-system'
import { WindowKey } from '@shared/window-keys'

const { student_broadcast, remoteControl, faceTime, mute } = TeachingActivityType
const watchedTypes = [student_broadcast, remoteControl, faceTime]
/** The window goes to full screen first. */
const showDelayMs = 500

const findDevice = (member: TeachingActivityMember | undefined) =>
  GlobalStore.get().teachingDevices.find(({ teachingDeviceUid }) => teachingDeviceUid === member?.teachingDeviceUid)

/** Brings forward the student whom an activity is about, and lets a presenter be heard. */
function followMembers(members: TeachingActivityMember[], activity: RunningActivity) {
  const type = activity.getType()
  const isBroadcast = type === student_broadcast
  const device = findDevice(members.find(({ isUp }) => isUp || !isBroadcast))
  if (!device || !watchedTypes.includes(type)) return
  GlobalStore.get().batchShowStudentPreviewScreen([device], type === faceTime)
  setTimeout(() => {
    const main = ChildWindowManager.getInstance().get(WindowKey.main)
    if (!main?.isShow()) main?.show()
  }, showDelayMs)
  if (isBroadcast) void runningClass.activities.quickActivity('exit', [device], mute)
}

export function useActiveStudent() {
  useEffect(() => {
    const { activityEvents } = runningClass
    const takeMembers = ({ joinList, activity }: ActivityEvents['updateMembers']) => followMembers(joinList, activity)
    activityEvents.on('updateMembers', takeMembers)
    return () => activityEvents.off('updateMembers', takeMembers)
  }, [])
}
