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

/** Who is to come into the class, and where the teacher knows the device to be. */
export interface Invitation {
  /** The device's name in this class. */
  teachingDeviceUid: string
  netInfos?: { mac: string }[]
  studentUid?: string
  bindUserName?: string
}

interface StudentDevice {
  device: SchoolDevice
  /** Its uid in the newest class that it was called to. */
  calledAs?: string
  /** Ends the search for it, with what has come of it. */
  endSearch?: () => void
  power: 'on' | 'off'
  /** Forces what connecting ends in, such as `connection.otherNetwork`. */
  status?: number
  version: string
  processes: RunningProgram[]
  /** A text on its clipboard that the teacher hasn't fetched yet. */
  copied?: string
  /** Set while the device is in the class: the uid that it has there. */
  joinedAs?: string
  seated?: SeatedStudent
}

type Push = (method: string, param: unknown) => void

export const serviceVersion = '1.0.14.1'
const oldVersion = '1.0.12.9'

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
/** Nobody answers for a device that is off, so it counts as such only after a while. */
const searchMs = 20_000
const startMs = 3000
/** Every few minutes one of the devices is lost for a moment. */
const betweenLossesMs = 180_000
const lostMs = 200

/** The student devices of the school as the classroom service reaches them. */
export class StudentDevices {
  private readonly devices: StudentDevice[]
  private readonly timers = new Set<NodeJS.Timeout>()
  /** Devices still on their way into a class that has ended must not arrive in the next one. */
  private classNumber = 0
  private losses = 0
  /** Where the student apps reach the cloud. Without it they take no exams, and hand in to the teacher alone. */
  cloudUrl = ''

  constructor(
    private readonly frames: FrameSources,
    private readonly push: Push,
  ) {
    const all = [...rooms.flatMap(({ studentDevices }) => studentDevices), visitingDevice]
    this.devices = all.map((device) => ({
      device,
      power: device.isOff ? 'off' : 'on',
      version: device.isOld ? oldVersion : serviceVersion,
      processes: programs,
      copied: `在${device.deviceName}上复制的文字`,
    }))
    this.keepLosing()
  }

  /** Finds a device by uid, by the network card that peers know it by, or by address. */
  find(key: string) {
    return this.devices.find(
      ({ device, calledAs }) =>
        calledAs === key ||
        device.deviceUid === key ||
        device.netInfos.some(({ mac, ipAddress }) => mac === key.toLowerCase() || ipAddress === key),
    )
  }

  /** Whom the teacher has given the device to, else who usually sits there. */
  student(key: string) {
    const found = this.find(key)
    const seated = students.find(({ studentUid }) => studentUid === found?.seated?.studentUid)
    return seated ?? students[found?.device.student ?? students.length]
  }

  join({ teachingDeviceUid, netInfos = [], studentUid = '', bindUserName = '' }: Invitation) {
    const { classNumber } = this
    const found = this.find(netInfos[0]?.mac ?? teachingDeviceUid)
    let isSearching = true
    const endSearch = () => {
      if (!isSearching || classNumber !== this.classNumber) return
      isSearching = false
      const status = found ? statusOf(found) : connection.offline
      if (found) found.joinedAs = status === connection.online ? teachingDeviceUid : undefined
      this.push('teacher.device.addStudentNotify', {
        teachingDeviceUid,
        status,
        appInfo: { version: found?.version ?? '' },
      })
    }
    if (found) {
      const seated = { studentUid, studentName: bindUserName }
      Object.assign(found, { calledAs: teachingDeviceUid, seated, endSearch })
    }
    this.after(found?.power === 'off' ? searchMs : connectMs, endSearch)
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
  change(key: string, change: Partial<Omit<StudentDevice, 'device' | 'seated'>>) {
    const found = this.find(key)
    if (!found) throw new Error(`no student device ${key}`)
    Object.assign(found, change)
    if (found.power === 'on') this.after(connectMs, () => found.endSearch?.())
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

  /** Takes turns: every second device is found again by the service itself, the others wait to be called. */
  private keepLosing() {
    this.after(betweenLossesMs, () => {
      this.keepLosing()
      const present = this.devices.filter(({ joinedAs }) => joinedAs)
      if (present.length === 0) return
      const { device, joinedAs } = present[this.losses++ % present.length]
      const { classNumber } = this
      const isFoundAgain = this.losses % 2 === 1
      this.change(device.deviceUid, { power: 'off' })
      this.after(lostMs, () => {
        const isSameClass = classNumber === this.classNumber
        this.change(device.deviceUid, { power: 'on', ...(isFoundAgain && isSameClass && { joinedAs }) })
      })
    })
  }

  /** Sends homework to its folder in the cloud. */
  async handIn(dirUid: string, studentUid: string) {
    if (!this.cloudUrl) return
    const body = JSON.stringify({ dirUid, studentUid })
    // A cloud that is gone has no such folder either.
    await fetch(`${this.cloudUrl}/student/homework`, { method: 'POST', body }).catch(() => {})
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
