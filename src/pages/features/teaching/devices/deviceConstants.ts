import { DeviceDisplayKey, DeviceSortKey } from '@pages/classroom'

/** A device that has been connecting for this long counts as offline. */
export const connectingExpiry = 30_000
/** Offline devices are connected again this often. */
export const reconnectPeriod = 5_000
/** A machine that was woken has this long to start. */
export const powerCheckDelay = 240_000

/** How many screens may be starting at the same time. */
export const monitorBatchLimit = () => (globalThis.GLOBAL_VARS?.platform === 'win32' ? 15 : 5)

export const deviceSortOptions = [
  { key: DeviceSortKey.seat, label: '按照座位编号' },
  { key: DeviceSortKey.ip, label: '按照IP顺序' },
]

export const deviceDisplayOptions = [
  { key: DeviceDisplayKey.ip, label: '显示 IP 地址' },
  { key: DeviceDisplayKey.name, label: '显示学生姓名' },
  { key: DeviceDisplayKey.seat, label: '显示座位编号' },
  { key: DeviceDisplayKey.deviceName, label: '显示设备名称' },
]
