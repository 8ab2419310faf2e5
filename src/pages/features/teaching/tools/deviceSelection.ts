import { BindStatus, DeviceStatus, type TeachingDevice } from '@pages/classroom'
import { DeviceManager } from '@pages/features/teaching/devices'
import { GlobalStore } from '@pages/stores/global'

/** What the teacher has selected on the screen wall. */
export interface DeviceSelection {
  getSelectedDevices(): TeachingDevice[]
  clearSelect(): void
}

/** Online and with a user. */
export const isReady = ({ deviceStatus, bindStatus }: TeachingDevice) =>
  deviceStatus === DeviceStatus.connected && bindStatus === BindStatus.bind

/** The selected devices, or else all that are online. The teacher is told when there are none. */
export function findTargets(selected: TeachingDevice[]): TeachingDevice[] {
  if (selected.length > 0) return selected
  return DeviceManager.isSomeoneOnline() ? GlobalStore.get().getOnlineDevices() : []
}

/** Names in a title whom a command is for. */
export const describeTargets = (selected: TeachingDevice[]) =>
  selected.length > 0 ? `${selected.length}台学生设备` : '所有学生设备'

export const toDeviceRefs = (devices: TeachingDevice[]) =>
  devices.map(({ teachingDeviceUid }) => ({ teachingDeviceUid }))
