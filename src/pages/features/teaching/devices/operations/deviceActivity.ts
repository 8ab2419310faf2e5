import { type TeachingDevice, TeachingActivityStatus, TeachingActivityType } from '@pages/classroom'
import type { RunningActivity } from '../runningClass'

const { remoteControl, handsUp, mute } = TeachingActivityType
const longOfflineMs = 60_000

/** The activity that a tile shows: what the teacher must see first, and silence only when nothing else is on. */
export function getShownTeachingType({ allIngTeachingTypes: types = [], teachingType }: TeachingDevice) {
  if (types.includes(remoteControl)) return remoteControl
  if (types.includes(handsUp)) return handsUp
  return teachingType === mute && types.length > 1 ? types[1] : teachingType
}

export const isLongOffline = ({ offlineTime }: Pick<TeachingDevice, 'offlineTime'>, now = Date.now()) =>
  Boolean(offlineTime) && now - offlineTime! >= longOfflineMs

/** How the button of an activity looks. Nothing: the activity is about to start. */
export function getActivityButtonStatus(type: TeachingActivityType, activity: RunningActivity | null | undefined) {
  if (activity?.getType() !== type) return 'normal'
  return activity.getStatus() === TeachingActivityStatus.pending ? undefined : 'apply'
}
