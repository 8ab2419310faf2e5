import { BindMode, BindStatus, DeviceDisplayKey, type TeachingDevice } from '@pages/classroom'

interface Caption {
  text: string
  /** Shown when the pointer rests on the caption. */
  tooltip: string
}

const plain = (text: string): Caption => ({ text, tooltip: text })

export function tileCaption(device: TeachingDevice, key: DeviceDisplayKey, isNoLoginMode: boolean): Caption {
  if (key === DeviceDisplayKey.deviceName) return plain(device.osName || device.deviceName)
  if (key === DeviceDisplayKey.seat) return plain(device.deviceCode ? String(device.deviceCode) : '无编号')
  const hasStudent = device.bindStatus === BindStatus.bind && !isNoLoginMode && device.bindMode !== BindMode.noLogin
  if (key === DeviceDisplayKey.ip || !hasStudent) return plain(device.ip)
  const { bindUserName, studentName, bindUserStudentCode } = device
  return { text: bindUserName, tooltip: `${studentName ?? ''} ${bindUserStudentCode ?? ''}` }
}
