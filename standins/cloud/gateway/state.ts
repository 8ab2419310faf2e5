import { students } from '../../school'

export interface Teaching {
  teachingUid: string
  classUid: string
  deviceGroupUid: string
  teachingClientId: string
  /** Devices let in for this class only, by client id. */
  temporaryDevices: { clientId: string; name: string }[]
  /** Devices whose student was taken off during the class. */
  unboundDevices: Set<string>
}

/** What the gateway remembers while it runs. */
export class GatewayState {
  readonly teachings = new Map<string, Teaching>()
  devicesOff = new Set<string>()
  /** Client id of another computer where the teacher is signed in. */
  signedInElsewhere?: string
  classStudents = students
}
