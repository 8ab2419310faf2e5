import { LoggerClient } from '@pages/channels'
import type { TeachingActivityType, TeachingDevice } from '@pages/classroom'
import { askInClass, useActivityStates } from '@pages/features/shared'
import { ActivityManager, type InitialActivityState } from '@pages/features/teaching/activities'
import {
  type ActivityMessage,
  checkHasDevices,
  DeviceManager,
  getActivityButtonStatus,
} from '@pages/features/teaching/devices'
import { showMessage } from '@pages/ui-kit'

export const confirmTexts = { okText: '确 定', cancelText: '取 消' }

/** Follows the activity wherever it is started and ended. */
export function useActivityButtonStatus(type: TeachingActivityType) {
  useActivityStates()
  return getActivityButtonStatus(type, ActivityManager.getActivity(type))
}

/** Tells the teacher when there is no student device to act on. */
export const hasStudentsOnline = () => checkHasDevices() && DeviceManager.isSomeoneOnline()

interface StartOptions {
  state?: InitialActivityState
  groupUids?: string[]
  /** In place of the usual text for success. */
  message?: string
}

/** Gives nothing when the teacher keeps an activity that speaks against it. */
export async function startActivity(
  type: TeachingActivityType,
  devices: TeachingDevice[],
  { state, groupUids, message }: StartOptions = {},
): Promise<ActivityMessage | undefined> {
  try {
    const activity = await ActivityManager.createActivity(type, { state, devices })
    if (activity) return await ActivityManager.startActivity(type, devices, groupUids, message)
  } catch (error) {
    // The button goes on showing what the manager knows.
    LoggerClient.error('[in-class tools]', 'start', type, error)
  }
}

export async function askToEndActivity(type: TeachingActivityType, title: string) {
  if (await askInClass({ title, ...confirmTexts })) showMessage(ActivityManager.endActivity(type))
}
