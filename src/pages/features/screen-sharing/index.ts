/*
 * Builds the running screen sharing from the real message client, store and windows. To the
 * sharing logic the broadcast is an object with a few calls; here they become a teacher_broadcast
 * activity, created and started by window messages, looked up and ended through ActivityProxy.
 * Loading the module logs nobody in: that waits for login on the exported helper.
 */
import { LoggerClient, SystemClient } from '@pages/channels'
import { TeachingActivityStatus, TeachingActivityType } from '@pages/classroom'
import { globalMessageClient } from '@pages/features/global-message'
import { ActivityProxy } from '@pages/features/teaching/activities/ActivityProxy'
import { ActivityProxyChannel } from '@pages/features/teaching/activities/activityProxyChannel'
import { AppEnvConfig } from '@pages/gateway'
import { GlobalStore } from '@pages/stores/global'
import { ChildWindowManager, windowMessageChannel } from '@pages/window-system'
import { createScreenSharing } from './createScreenSharing'
import { ImClient } from './ImClient'

const { teacher_broadcast } = TeachingActivityType
const { invoke } = windowMessageChannel

/** For the host page. Nobody sees it, so the main window asks what is to be asked, and messages stand on the screen. */
const broadcast = {
  isRunning: () => ActivityProxy.existActivity(teacher_broadcast, TeachingActivityStatus.ing),
  // Undefined while the store has no such activity. endBroadcast counts that as 0, so a broadcast
  // that was started for a phone still passes as its own and is ended.
  runningSince: () =>
    GlobalStore.get().teachingActivityStates.find(({ type }) => type === teacher_broadcast)?.startTime,
  mayStart: async () => Boolean(await invoke(ActivityProxyChannel.createActivity, teacher_broadcast)),
  async start() {
    // A msg is shown, not thrown, so the caller goes on alike with or without one.
    const { msg, type } = await invoke(ActivityProxyChannel.startActivity, teacher_broadcast)
    if (msg) globalMessageClient.message(msg, { type, duration: 3000 })
  },
  withdrawQuestion: () => ActivityProxy.withdrawQuestion(teacher_broadcast),
  end: () => ActivityProxy.endActivity(teacher_broadcast),
}

/** Lives in the host page, which outlasts every window. */
export const vxScreenSharingHelper = createScreenSharing({
  client: new ImClient(),
  centre: AppEnvConfig.messageCentre,
  store: GlobalStore,
  windows: ChildWindowManager.getInstance(),
  messages: windowMessageChannel,
  broadcast,
  getComputerName: SystemClient.getComputerName,
  logger: LoggerClient,
})
