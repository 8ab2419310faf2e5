import { LoggerClient } from '@pages/channels'
import { TeachingActivityType } from '@pages/classroom'
import { askTeacher } from '@pages/features/shared'
import { classPartners, provideClassPartners, sortDeviceItems } from '@pages/features/teaching/devices'
import { provideClassServices } from '@pages/session'
import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { GlobalStore } from '@pages/stores/global'
import { showMessage } from '@pages/ui-kit'
import { confirmGroupChanges } from './confirmGroupChanges'
import { createDeviceItemManager } from './createDeviceItemManager'
import { type DiscussionGroups, followBroadcast, followDiscussion } from './followGroupChanges'

export type { DiscussionGroups } from './followGroupChanges'
export { getScaleInfo, seatingConstants } from './seatingConstants'
export * from './seatingLayoutMath'

/** The seating chart of the running class. The main window's page keeps it. */
export const DeviceItemManager = createDeviceItemManager({
  store: CrossTeachingStore,
  sortDeviceItems,
  logger: LoggerClient,
})

confirmGroupChanges(DeviceItemManager.emitter, {
  items: DeviceItemManager.getAllDeviceItems,
  ask: (question) => askTeacher({ okText: '确 认', cancelText: '取 消', ...question }),
  showMessage,
})

followBroadcast(DeviceItemManager.emitter, {
  broadcastGroupUids: () =>
    GlobalStore.get().teachingActivityStates.find(({ type }) => type === TeachingActivityType.teacher_broadcast)
      ?.groupUids,
  quickActivity: (...change) => classPartners.activities.quickActivity(...change),
  showMessage,
})

let discussion: DiscussionGroups | undefined
/** The discussion that is to have the groups of the chart. */
export const provideDiscussionGroups = (service: DiscussionGroups) => void (discussion = service)
followDiscussion(
  DeviceItemManager.emitter,
  () => CrossTeachingStore.get().getGroupDeviceItem(),
  () => discussion,
)

provideClassPartners({ seating: DeviceItemManager })
provideClassServices({ deviceItemManager: DeviceItemManager })
