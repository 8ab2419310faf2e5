import { rooms, type SchoolDevice, students, visitingDevice } from '../school'
import type { FrameKind, FrameSources, ScreenConfig } from './frameSources'

/** `status` of a student device towards the teacher. */
export const connection = { online: 0, offline: 1, otherNetwork: 2003, otherMacAddress: 2004 }

export interface RunningProgram {
  procName: string
  sign: string
  appName: string
  icoPath: string
}

/** Who sits at a device, as the teacher has told it. */
export interface SeatedStudent {
  studentUid: string
  studentName: string
}

interface StudentDevice {
  device: SchoolDevice
  power: 'on' | 'off'
  /** Forces what connecting ends in, such as `connection.otherNetwork`. */
  status?: number
  version: string
  processes: RunningProgram[]
  /** A text on its clipboard that the teacher hasn't fetched yet. */
  copied?: string
  /** Set while the device is in the class: the uid that the teacher gave it there. */
  joinedAs?: string
  seated?: SeatedStudent
}

type Push = (method: string, param: unknown) => void

export const serviceVersion = '1.0.14.1'

const program = (procName: string, appName: string): RunningProgram => ({
  procName,
  appName,
  sign: `${appName}.sign`,
  icoPath: '',
})

const programs = [
  program('writer', '文档编辑'),
  program('browser', '浏览器'),
  program('paint', '画图'),
  program('music', '音乐播放器'),
  program('chess', '国际象棋'),
]

const statusOf = ({ power, status = connection.online }: StudentDevice) =>
  power === 'off' ? connection.offline : status

/** Connecting to a device takes this long. */
const connectMs = 50
const startMs = 3000

/** The student devices of the school as the classroom service reaches them. */
export class StudentDevices {
  private readonly devices: StudentDevice[]
  private readonly timers = new Set<NodeJS.Timeout>()
  /** Devices still on their way into a class that has ended must not arrive in the next one. */
  private classNumber = 0
  /** Where the student apps reach the cloud. Without it they take no exams. */
  cloudUrl = ''

  constructor(
    private readonly frames: FrameSources,
    private readonly push: Push,
  ) {
    const all = [...rooms.flatMap(({ studentDevices }) => studentDevices), visitingDevice]
    this.devices = all.map((device) => ({
      device,
      power: 'on',
      version: serviceVersion,
      processes: programs,
      copied: `在${device.deviceName}上复制的文字`,
    }))
  }

  /** Finds a device by uid, by the network card that peers know it by, or by address. */
  find(key: string) {
    return this.devices.find(
      ({ device }) =>
        device.deviceUid === key ||
        device.netInfos.some(({ mac, ipAddress }) => mac === key.toLowerCase() || ipAddress === key),
    )
  }

  student(key: string) {
    const index = this.find(key)?.device.student
    return index === undefined ? undefined : students[index]
  }

  join(teachingDeviceUid: string, seated?: SeatedStudent) {
    const { classNumber } = this
    this.after(connectMs, () => {
      if (classNumber !== this.classNumber) return
      const found = this.find(teachingDeviceUid)
      const status = found ? statusOf(found) : connection.offline
      if (found)
        Object.assign(found, { joinedAs: status === connection.online ? teachingDeviceUid : undefined, seated })
      this.push('teacher.device.addStudentNotify', {
        teachingDeviceUid,
        status,
        appInfo: { version: found?.version ?? '' },
      })
    })
  }

  isInClass(teachingDeviceUid: string) {
    return this.find(teachingDeviceUid)?.joinedAs !== undefined
  }

  /** Gives the frame source's name, or nothing when the device isn't in the class. */
  watch(kind: FrameKind, teachingDeviceUid: string, config: ScreenConfig) {
    const found = this.find(teachingDeviceUid)
    if (!found?.joinedAs) return undefined
    return this.frames.start(kind, teachingDeviceUid, config, found.device.student ?? students.length)
  }

  unwatch(teachingDeviceUid: string) {
    this.frames.stop('pre', teachingDeviceUid)
  }

  /** What a test or a command changes on a device; a connected one tells the teacher at once. */
  change(key: string, change: Partial<Omit<StudentDevice, 'device' | 'joinedAs' | 'seated'>>) {
    const found = this.find(key)
    if (!found) throw new Error(`no student device ${key}`)
    Object.assign(found, change)
    const teachingDeviceUid = found.joinedAs
    if (!teachingDeviceUid) return

    const status = statusOf(found)
    if (status !== connection.online) {
      found.joinedAs = undefined
      this.frames.stop('mon', teachingDeviceUid)
      this.frames.stop('pre', teachingDeviceUid)
    }
    this.push('classroom.management.notifyStudentStatus', {
      students: [{ teachingDeviceUid, status, appInfo: { version: found.version } }],
    })
  }

  reboot(teachingDeviceUid: string) {
    if (!this.isInClass(teachingDeviceUid)) return
    this.change(teachingDeviceUid, { power: 'off' })
    this.wake(teachingDeviceUid)
  }

  /** Switches a device on. It is there when it has started. */
  wake(key: string) {
    if (this.find(key)?.power === 'off') this.after(startMs, () => this.change(key, { power: 'on' }))
  }

  endClass() {
    this.classNumber++
    for (const device of this.devices) device.joinedAs = undefined
    this.frames.stopAll()
  }

  after(delayMs: number, action: () => void) {
    const timer = setTimeout(() => {
      this.timers.delete(timer)
      action()
    }, delayMs)
    this.timers.add(timer)
  }

  close() {
    this.endClass()
    for (const timer of this.timers) clearTimeout(timer)
  }
}
