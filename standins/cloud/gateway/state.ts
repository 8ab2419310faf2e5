import { rooms, students } from '../../school'

export interface Teaching {
  teachingUid: string
  classUid: string
  deviceGroupUid: string
  teachingClientId: string
  teacherUid: string
  /** Devices let in for this class only, by client id. */
  temporaryDevices: { clientId: string; name: string }[]
  /** Devices whose student was taken off during the class. */
  unboundDevices: string[]
}

/** Classes being taught, by uid. They go on while the cloud restarts. */
export interface TeachingRecords {
  teachings: Record<string, Teaching>
}

export interface LoginRecords {
  /** Client id of the computer where each teacher is signed in, by the teacher's uid. */
  signedInAt: Record<string, string>
}

/** What the gateway remembers while it runs. */
export class GatewayState {
  devicesOff = new Set(
    rooms.flatMap(({ studentDevices }) => studentDevices).flatMap(({ isOff, deviceUid }) => (isOff ? deviceUid : [])),
  )
  classStudents = students
}
