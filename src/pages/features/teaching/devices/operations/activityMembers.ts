import {
  DeviceStatus,
  MemberStatus,
  type TeachingActivityMember,
  TeachingActivityType,
  teachingActivityTypeNames,
  type TeachingDevice,
} from '@pages/classroom'
import type { DeviceTools } from '../manager/deviceTools'

const { take_over_teacher, student_broadcast, teacher_broadcast } = TeachingActivityType

const member = ({ teachingDeviceUid, bindUserUid: uid }: TeachingDevice, isUp = false): TeachingActivityMember => ({
  teachingDeviceUid,
  uid,
  isUp,
})
const presenter = (device: TeachingDevice) => member(device, true)

/** Whoever is away is taken in when the device returns. */
const viewer = (device: TeachingDevice): TeachingActivityMember =>
  device.deviceStatus === DeviceStatus.connected ? member(device) : { ...member(device), status: MemberStatus.leaving }

/** Who takes part in an activity, and who presents. */
export function createActivityMembers({ store, partners }: Pick<DeviceTools, 'store' | 'partners'>) {
  const canJoin = (type: TeachingActivityType) => (device: TeachingDevice) =>
    partners.activities.canJoinActivity(device, type)

  return {
    buildActivityMembers(type: TeachingActivityType, candidates: TeachingDevice[]): TeachingActivityMember[] {
      const devices = candidates.filter(canJoin(type))
      const { teachingDevices, teacherDevice } = store.get()
      if (type === take_over_teacher) {
        const [first, ...others] = devices
        return first ? [presenter(first), ...others.map(viewer)] : []
      }
      if (type === student_broadcast) {
        const presenting = new Set(devices.map(({ teachingDeviceUid }) => teachingDeviceUid))
        const others = teachingDevices.filter(({ teachingDeviceUid }) => !presenting.has(teachingDeviceUid))
        return [...devices.map(presenter), ...others.filter(canJoin(type)).map(viewer)]
      }
      if (type === teacher_broadcast) {
        return [...devices.map(viewer), ...(teacherDevice ? [presenter(teacherDevice)] : [])]
      }
      return devices.map((device) => member(device))
    },

    canJoinCheck(device: TeachingDevice, type: TeachingActivityType): { can: boolean; errorText?: string } {
      if (canJoin(type)(device)) return { can: true }
      const running = device.teachingType ? teachingActivityTypeNames[device.teachingType] : ''
      return { can: false, errorText: `选中的学生正在${running}，无法进行${teachingActivityTypeNames[type]}` }
    },
  }
}
