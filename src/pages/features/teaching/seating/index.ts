/*
 * Creates the one seating chart that its importers share, and connects three followers to the
 * chart's emitter as soon as the module loads. Through them a group change can be put to the
 * teacher, passed on to a running broadcast and handed to the discussion.
 */
import { LoggerClient } from '@pages/channels'
import { TeachingActivityType } from '@pages/classroom'
import { askInClass } from '@pages/features/shared'
import { runningClass, sortDeviceItems } from '@pages/features/teaching/devices'
import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { GlobalStore } from '@pages/stores/global'
import { showMessage } from '@pages/ui-kit'
import { confirmGroupChanges } from './confirmGroupChanges'
import { createDeviceItemManager } from './createDeviceItemManager'
import { followBroadcast, followDiscussion } from './followGroupChanges'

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
  // The question is spread last, so button texts that it brings along replace these defaults.
  ask: (question) => askInClass({ okText: '确 认', cancelText: '取 消', ...question }),
  showMessage,
})

followBroadcast(DeviceItemManager.emitter, {
  broadcastGroupUids: () =>
    GlobalStore.get().teachingActivityStates.find(({ type }) => type === TeachingActivityType.teacher_broadcast)
      ?.groupUids,
  // `runningClass.activities` is looked up at each change, not once when this module loads.
  quickActivity: (...change) => runningClass.activities.quickActivity(...change),
  showMessage,
})

followDiscussion(
  DeviceItemManager.emitter,
  () => CrossTeachingStore.get().getGroupDeviceItem(),
  () => runningClass.discussion,
)
