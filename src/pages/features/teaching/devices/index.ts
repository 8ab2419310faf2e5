import type { DeviceItem, DeviceManager as Manager, TeachingDevice } from '@pages/classroom'
import { GlobalStore } from '@pages/stores/global'
import { deviceTools } from './deviceTools'
import { createDeviceManager } from './manager/createDeviceManager'
import { getDevicesOfRoom } from './manager/getDevicesOfRoom'
import { isTemporary, sortTiles } from './records/sortDevices'

export { provideClassPartners, type ActivityMessage, type ClassActivities, type RunningActivity } from './classPartners'
export { deviceDisplayOptions, deviceSortOptions } from './deviceConstants'
export { getNetAddress } from './records/addresses'
export { hasBoundStudent, hasSeatCode } from './records/sortDevices'

/** Keeps the student devices of the running class. The main window runs it. */
export const DeviceManager: Manager = createDeviceManager(deviceTools)

export const getLocalDevicesOfRoom = () => getDevicesOfRoom(deviceTools)

export const isTemporaryDevice = (device: TeachingDevice) => isTemporary(device, GlobalStore.get().appUserMode)

/** Tiles in the order that the teacher has chosen. */
export function sortDeviceItems(items: DeviceItem[]) {
  const { teachingDeviceSortKey, appUserMode } = GlobalStore.get()
  return sortTiles(items, teachingDeviceSortKey, appUserMode)
}
