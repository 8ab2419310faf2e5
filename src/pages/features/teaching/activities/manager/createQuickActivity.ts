import type { TeachingActivityType, TeachingDevice } from '@pages/classroom'
import type { ActivityManager } from '../activityManager'
import type { ActivityTools } from '../activityTools'
import { findMember, membersWithout } from '../memberLists'
import { isStarted } from './isStarted'

type Manager = Pick<
  ActivityManager,
  'getActivity' | 'createActivity' | 'startActivity' | 'endActivity' | 'updateActivityMembers'
>

/** Takes single devices into activities and out of them. */
export function createQuickActivity(
  { getActivity, createActivity, startActivity, endActivity, updateActivityMembers }: Manager,
  { store, logger, buildActivityMembers }: Pick<ActivityTools, 'store' | 'logger' | 'buildActivityMembers'>,
): ActivityManager['quickActivity'] {
  async function exit(devices: TeachingDevice[], type: TeachingActivityType) {
    const activity = getActivity(type)
    if (!activity) return
    await updateActivityMembers(type, membersWithout(activity.getMemberList(), devices))
    const { teacherDevice } = store.get()
    const students = membersWithout(activity.getMemberList(), teacherDevice ? [teacherDevice] : [])
    return students.length > 0 ? { msg: '' } : endActivity(type)
  }

  async function join(devices: TeachingDevice[], type: TeachingActivityType) {
    const activity = await createActivity(type, { devices, notPrepare: true })
    if (!activity) return
    if (!isStarted(activity)) return startActivity(type, devices)
    const candidates = buildActivityMembers(type, devices)
    const members = activity.getMemberList()
    const added = membersWithout(candidates, members)
    // With nobody new, somebody else presents.
    const kept = added.length > 0 ? members : members.map((one) => ({ ...one, ...findMember(candidates, one) }))
    await updateActivityMembers(type, [...added, ...kept])
    return { msg: '' }
  }

  return async (action, devices, type) => {
    const activity = getActivity(type)
    if (activity && !activity.requestLock()) {
      logger.error('quickActivity error', type)
      return
    }
    try {
      return await (action === 'join' ? join(devices, type) : exit(devices, type))
    } catch (error) {
      logger.error('quickActivity error', type, error)
    }
  }
}
