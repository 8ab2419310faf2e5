import {
  BindMode,
  BindStatus,
  type ClassStudent,
  DeviceStatus,
  MonitorStatus,
  type TeachingDevice,
} from '@pages/classroom'
import { factsOf } from '@shared/deviceFacts'
import { connectingExpiry } from '../deviceConstants'
import { getNetAddress } from './addresses'
import { applyStudentBinding } from './studentBinding'

/** A device as a list names it: nothing yet of its connection or its screen. */
export type ListedDevice = Omit<TeachingDevice, 'ip' | 'mac' | 'deviceStatus' | 'monitorStatus'> & { ip?: string }

/** Puts what is known of the devices into a fresh list. Those that it doesn't name are gone. */
export function mergeDevices(
  known: TeachingDevice[],
  fresh: ListedDevice[],
  students: ClassStudent[],
  now = Date.now(),
): TeachingDevice[] {
  const knownByUid = new Map(known.map((device) => [device.teachingDeviceUid, device]))
  return fresh.map((listed) => {
    const before = knownByUid.get(listed.teachingDeviceUid)
    const bound = keepBinding(listed, before, students)
    const hasLostUser = before?.bindStatus === BindStatus.bind && bound.bindStatus !== BindStatus.bind
    const { ip, mac } = getNetAddress(bound.netInfos)
    return {
      ...bound,
      ip: bound.ip || ip,
      mac,
      netInfos: bound.netInfos ?? [],
      ...keepConnection(hasLostUser ? undefined : before, now),
      powerStatus: before?.powerStatus,
      connectStatus: before?.connectStatus,
      monitorStatus: before?.monitorStatus ?? MonitorStatus.pending,
      teachingType: before?.teachingType,
      allIngTeachingTypes: before?.allIngTeachingTypes,
      retryStartMonitorCount: before?.retryStartMonitorCount,
      videoShm: before?.videoShm,
      offlineTime: before?.offlineTime,
      ...factsOf(before),
    }
  })
}

function keepBinding(listed: ListedDevice, before: TeachingDevice | undefined, students: ClassStudent[]): ListedDevice {
  if (listed.bindStatus === BindStatus.bind) {
    const { bindUserName, bindUserUid } = listed
    return applyStudentBinding(listed, { bindUserName, bindUserUid, bindMode: before?.bindMode }, students)
  }
  // Lists know nothing of a user whom the teacher has let in without login.
  if (before?.bindMode !== BindMode.noLogin) return listed
  const { bindUserName, bindUserUid, bindMode } = before
  return applyStudentBinding(listed, { bindUserName, bindUserUid, bindMode }, students)
}

/** A device that has lost its user counts as new: it joins the class again, unbound. */
function keepConnection(
  before: TeachingDevice | undefined,
  now: number,
): Pick<TeachingDevice, 'deviceStatus' | 'connectingTime'> {
  const { deviceStatus = DeviceStatus.offline, connectingTime } = before ?? {}
  const isExpired =
    deviceStatus === DeviceStatus.connecting && Boolean(connectingTime) && now - connectingTime! >= connectingExpiry
  return isExpired ? { deviceStatus: DeviceStatus.offline } : { deviceStatus, connectingTime }
}
