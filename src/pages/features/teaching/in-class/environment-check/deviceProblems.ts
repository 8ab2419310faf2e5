import { DeviceStatus, StudentConnectStatus, type TeachingDevice } from '@pages/classroom'
import { isLongOffline } from '@pages/features/teaching/devices/operations/deviceActivity'

export interface ProblemRow {
  name?: string | null
  ipAddress: string
  message: string
}

const toRow = ({ studentName, ip }: TeachingDevice, message: string): ProblemRow => ({
  name: studentName,
  ipAddress: ip,
  message,
})

export const longOfflineDevices = (devices: TeachingDevice[]) =>
  devices.filter((device) => device.deviceStatus !== DeviceStatus.connected && isLongOffline(device))

/** Devices whose program differs from the teacher's, and those that are away. */
export function findDeviceProblems(devices: TeachingDevice[], serviceVersion: string): ProblemRow[] {
  const others = devices.filter(
    ({ deviceStatus, appInfo }) => deviceStatus === DeviceStatus.connected && appInfo?.version !== serviceVersion,
  )
  return [
    ...others.map((device) => toRow(device, `学生端版本为${device.appInfo?.version ?? ''}与教师端不一致`)),
    ...longOfflineDevices(devices).map((device) => toRow(device, '设备离线')),
  ]
}

const networkProblems: Partial<Record<StudentConnectStatus, string>> = {
  [StudentConnectStatus.kNoSubnetwork]: '不在同一局域网',
  [StudentConnectStatus.kMacAddressNotMatch]: 'IP 地址和 Mac 地址不匹配',
}

export const findNetworkProblems = (devices: TeachingDevice[]): ProblemRow[] =>
  devices.flatMap((device) => {
    const message = device.connectStatus && networkProblems[device.connectStatus]
    return message ? [toRow(device, message)] : []
  })
