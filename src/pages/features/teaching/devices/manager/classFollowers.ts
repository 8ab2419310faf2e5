import { TeachingActivityType } from '@pages/classroom'
import type { DeviceEmitter } from './deviceEmitter'
import type { DeviceTools } from './deviceTools'

const { take_over_teacher, faceTime } = TeachingActivityType

const toUids = (devices: { teachingDeviceUid: string }[]) => devices.map(({ teachingDeviceUid }) => teachingDeviceUid)

/** Activities lose the devices that go offline, and take them in again when they return. */
export function followActivityMembers({ partners }: DeviceTools, emitter: DeviceEmitter): (() => void)[] {
  return [
    emitter.listen('devicesOffline', (devices) => {
      if (devices.length > 0) partners.activities.leaveActivity(devices)
    }),
    emitter.listen('devicesOnline', (devices) => {
      if (devices.length > 0) partners.activities.backActivity(devices)
    }),
    emitter.listen('teacherDeviceOffline', (teacher) => {
      if (!teacher) return
      if (partners.activities.getActivity(take_over_teacher)) partners.activities.endActivity(take_over_teacher)
      else partners.activities.leaveActivity([teacher])
    }),
    emitter.listen('teacherDeviceOnline', (teacher) => {
      if (teacher) partners.activities.backActivity([teacher])
    }),
  ]
}

/** Screens that are watched large start again with their devices; a voice call ends with one of its members. */
export function followPreviews({ store, partners }: DeviceTools, emitter: DeviceEmitter): (() => void)[] {
  return [
    emitter.listen('devicesOnline', (devices) => {
      const { thumbnailScreens, batchStartThumbnailScreenDeviceMonitor } = store.get()
      const watched = new Set(thumbnailScreens.map(({ student }) => student?.teachingDeviceUid))
      const returned = toUids(devices).filter((uid) => watched.has(uid))
      if (returned.length > 0) void batchStartThumbnailScreenDeviceMonitor(false, returned)
    }),
    emitter.listen('devicesOffline', (devices) => {
      const members = partners.activities.getActivity(faceTime)?.getMemberList() ?? []
      const offline = toUids(devices)
      if (toUids(members).some((uid) => offline.includes(uid))) partners.activities.endActivity(faceTime)
    }),
  ]
}

export const followExams = ({ partners }: DeviceTools, emitter: DeviceEmitter) => [
  emitter.listen('devicesOnline', (devices) => partners.examNotifier.notifyPlay(toUids(devices))),
]
