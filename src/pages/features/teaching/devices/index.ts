import { type DeviceItem, type DeviceManager as Manager, isTemporary, type TeachingDevice } from '@pages/classroom'
import { askTeacher } from '@pages/features/shared'
import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { GlobalStore } from '@pages/stores/global'
import { ChildWindowManager } from '@pages/window-system'
import { createDeviceManager } from './manager/createDeviceManager'
import { getDevicesOfRoom } from './manager/getDevicesOfRoom'
import { askGroupName } from './menu/askGroupName'
import { createDeviceMenu } from './menu/createDeviceMenu'
import { createActivityMembers } from './operations/activityMembers'
import { createFullscreenPreview } from './operations/fullscreenPreview'
import { devicesOfGroups } from './operations/seatGroups'
import { pageDeviceTools } from './pageDeviceTools'
import { sortTiles } from './records/sortDevices'

export {
  provideRunningClass,
  runningClass,
  type ActivityEvents,
  type ActivityMessage,
  type ClassActivities,
  type ClassDiscussion,
  type ClipboardSharing,
  type RunningActivity,
  type RunningClass,
} from './runningClass'
export { deviceDisplayOptions, deviceSortOptions } from './deviceConstants'
export { getActivityButtonStatus, getShownTeachingType, isLongOffline } from './operations/deviceActivity'
export type { DeviceMenuItem } from './menu/deviceMenuTools'
export { getNetAddress } from './records/addresses'
export { hasBoundStudent, hasSeatCode } from './records/sortDevices'

/** Keeps the student devices of the running class. The main window runs it. */
export const DeviceManager: Manager = createDeviceManager(pageDeviceTools)

/** The entries for the chosen devices, on the screen wall and in the large view. */
export const buildDeviceMenu = createDeviceMenu({
  ...pageDeviceTools,
  manager: DeviceManager,
  screenRecordInfo: () => CrossTeachingStore.get().screenRecordInfo,
  askAboutRecording: (question) =>
    askTeacher({ cancelText: '取 消', ...question }, (handleEnd) =>
      CrossTeachingStore.onChange(() => {
        if (!CrossTeachingStore.get().screenRecordInfo) handleEnd()
      }),
    ),
  askGroupName,
})

export const { buildActivityMembers, canJoinCheck } = createActivityMembers(pageDeviceTools)
export const { openFullscreenPreview, closeFullscreenPreview } = createFullscreenPreview({
  ...pageDeviceTools,
  windows: ChildWindowManager.getInstance(),
})

export const getDevicesOfGroups = (groupUids?: string[] | null) => devicesOfGroups(pageDeviceTools, groupUids)
export const getLocalDevicesOfRoom = () => getDevicesOfRoom(pageDeviceTools)

export const isTemporaryDevice = (device: TeachingDevice) => isTemporary(device, GlobalStore.get().appUserMode)

/** Tells the teacher, unless `silent`, when the class has no devices. */
export function checkHasDevices(silent = false): boolean {
  const hasDevices = GlobalStore.get().teachingDevices.length > 0
  if (!hasDevices && !silent) pageDeviceTools.showMessage({ msg: '无可操作的设备' })
  return hasDevices
}

/** Tiles in the order that the teacher has chosen. */
export function sortDeviceItems(items: DeviceItem[]) {
  const { teachingDeviceSortKey, appUserMode } = GlobalStore.get()
  return sortTiles(items, teachingDeviceSortKey, appUserMode)
}
