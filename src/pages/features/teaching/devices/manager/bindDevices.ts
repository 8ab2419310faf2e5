import {
  BindMode,
  BindStatus,
  PreemptRecordStatus,
  type StudentBindRequest,
  type TeachingDevice,
} from '@pages/classroom'
import { applyStudentBinding, noBinding, type StudentBinding } from '../records/studentBinding'
import type { Connecting } from './connectDevices'
import type { DeviceEmitter } from './deviceEmitter'
import type { DeviceTools } from './deviceTools'
import { confirmCommand } from './powerCommands'

/** What a student device is told who asked to be bound to its student. */
enum BindResultStatus {
  success = 0,
  /** The student has another device, and the teacher has let it be so. */
  peermptButDone = 1,
  /** The student has another device, and the teacher has yet to decide. */
  peermptButPending = 2,
}

/** Who sits at which device. */
export function createBinding(
  { store, gateway, ws }: DeviceTools,
  emitter: DeviceEmitter,
  { addStudentsToClassroom }: Pick<Connecting, 'addStudentsToClassroom'>,
) {
  /** Gives the changed devices. */
  function changeDevices(devices: TeachingDevice[], change: (device: TeachingDevice) => TeachingDevice) {
    const uids = new Set(devices.map(({ teachingDeviceUid }) => teachingDeviceUid))
    const isListed = ({ teachingDeviceUid }: TeachingDevice) => uids.has(teachingDeviceUid)
    store.set({ teachingDevices: store.get().teachingDevices.map((one) => (isListed(one) ? change(one) : one)) })
    return store.get().teachingDevices.filter(isListed)
  }

  const bindTo = (device: TeachingDevice, binding: StudentBinding) =>
    applyStudentBinding(device, binding, store.get().inClassInfo?.students ?? [])

  /** The devices show their new users when they join the class again. Whoever can't now does so when reconnected. */
  const joinAgain = (devices: TeachingDevice[]) => addStudentsToClassroom(devices).catch(() => {})

  async function bind(devices: TeachingDevice[], mode: BindMode) {
    if (mode === BindMode.login) return
    const bound = changeDevices(devices, (device) =>
      bindTo(device, { bindMode: mode, bindUserName: device.ip, bindUserUid: device.teachingDeviceUid }),
    )
    await joinAgain(bound)
  }

  async function unBind(devices: TeachingDevice[], skipConfirm = false) {
    const agreed = await confirmCommand(emitter, 'unBind', 'devicesUnBind', devices, skipConfirm)
    const teachingDeviceUids = agreed
      .filter(({ bindMode }) => bindMode !== BindMode.noLogin)
      .map(({ teachingDeviceUid }) => teachingDeviceUid)
    if (teachingDeviceUids.length > 0) {
      await gateway.delete('/quendal-gateway/room/teaching/v1/teaching/device/bind/info/batch', { teachingDeviceUids })
    }
    await joinAgain(changeDevices(agreed, (device) => ({ ...device, ...noBinding })))
  }

  function finishBind({ teachingDeviceUid, bindUserUid, bindUserName, requestId }: StudentBindRequest) {
    const answer = (status: BindResultStatus) => {
      const param = { students: [{ teachingDeviceUid }], requestId, data: { status } }
      ws.call('teacher.classroom.bindResult', param).catch(() => {}) // The student asks again.
    }
    const { teachingDevices } = store.get()
    const asking = teachingDevices.find((device) => device.teachingDeviceUid === teachingDeviceUid)
    const owned = teachingDevices.find(
      (device) => device.bindStatus === BindStatus.bind && device.bindUserUid === bindUserUid,
    )
    if (asking && owned && owned !== asking) return answer(noteSecondDevice(bindUserUid, bindUserName, owned))

    if (asking)
      changeDevices([asking], (device) => bindTo(device, { bindMode: BindMode.login, bindUserName, bindUserUid }))
    answer(BindResultStatus.success)
  }

  /** The teacher decides whether a student may leave the first device for another one. */
  function noteSecondDevice(studentUid: string, studentName: string, { deviceCode, ip }: TeachingDevice) {
    const { preemptStduentRecords } = store.get()
    const known = preemptStduentRecords.find((record) => record.studentUid === studentUid)
    if (!known) {
      const record = { studentName, studentUid, deviceCode, deviceIp: ip }
      store.set({ preemptStduentRecords: [record, ...preemptStduentRecords] })
    }
    return known?.status === PreemptRecordStatus.done
      ? BindResultStatus.peermptButDone
      : BindResultStatus.peermptButPending
  }

  return { bind, unBind, finishBind }
}
