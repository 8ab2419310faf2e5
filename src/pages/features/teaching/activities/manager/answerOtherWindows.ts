import type { TeachingActivityStatus, TeachingActivityType } from '@pages/classroom'
import type { ActivityManager, ConfirmActivityConflict } from '../activityManager'
import { ActivityProxyChannel } from '../activityProxyChannel'
import type { ActivityTools } from '../activityTools'

/** The main window's side of `ActivityProxy`. */
export function answerOtherWindows(
  manager: ActivityManager,
  { handle, store }: Pick<ActivityTools, 'handle' | 'store'>,
) {
  type Type = TeachingActivityType
  handle(
    ActivityProxyChannel.createActivity,
    async (_sender, type: Type, showFn: ConfirmActivityConflict, data?: unknown) => {
      const activity = await manager.createActivity(type, {
        showFn,
        state: { data },
        devices: store.get().teachingDevices,
      })
      return activity?.getType() ?? null
    },
  )
  handle(ActivityProxyChannel.withdrawQuestion, (_sender, type: Type) => manager.withdrawQuestion(type))
  handle(ActivityProxyChannel.startActivity, (_sender, type: Type) =>
    manager.startActivity(type, store.get().teachingDevices),
  )
  handle(ActivityProxyChannel.endActivity, (_sender, type: Type) => manager.endActivity(type))
  handle(ActivityProxyChannel.existActivity, (_sender, type: Type, status?: TeachingActivityStatus) =>
    manager.existActivity(type, status),
  )
  handle(ActivityProxyChannel.updateActivityData, (_sender, type: Type, data: unknown) =>
    manager.getActivity(type)?.updateData(data),
  )
}
