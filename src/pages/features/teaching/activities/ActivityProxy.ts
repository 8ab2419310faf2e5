import type { TeachingActivityStatus, TeachingActivityType } from '@pages/classroom'
import type { ActivityMessage } from '@pages/features/teaching/devices'
import { showMessage } from '@pages/ui-kit'
import { windowMessageChannel } from '@pages/window-system'
import { ActivityProxyChannel } from './activityProxyChannel'
import { confirmActivityConflict } from './confirmActivityConflict'

const { invoke } = windowMessageChannel

/**
 * The activities of the class for every window but the main one, which runs them. Import it from this file: the
 * folder's index brings the whole manager along. Calls fail while the main window is closed.
 */
export const ActivityProxy = {
  /** Asks in this window when a running activity must end for it. null: the teacher declined. */
  createActivity: (type: TeachingActivityType, data?: unknown) =>
    invoke<TeachingActivityType | null>(ActivityProxyChannel.createActivity, type, confirmActivityConflict, data),

  /** Takes away the question of `createActivity` that the main window asks. */
  withdrawQuestion: (type: TeachingActivityType) => invoke<void>(ActivityProxyChannel.withdrawQuestion, type),

  /** Starts it on all devices of the class and tells the result in this window. */
  async startActivity(type: TeachingActivityType) {
    const { msg, type: kind } = await invoke<ActivityMessage>(ActivityProxyChannel.startActivity, type)
    if (msg) showMessage({ msg, type: kind })
  },

  endActivity: (type: TeachingActivityType) =>
    invoke<ActivityMessage | undefined>(ActivityProxyChannel.endActivity, type),

  existActivity: (type: TeachingActivityType, status?: TeachingActivityStatus) =>
    invoke<boolean>(ActivityProxyChannel.existActivity, type, status),

  updateActivityData: (type: TeachingActivityType, data: unknown) =>
    invoke<void>(ActivityProxyChannel.updateActivityData, type, data),
}
