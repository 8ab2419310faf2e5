import type { MemberStatus, TeachingActivityStatus, TeachingActivityType } from './classroomEnums'

export interface TeachingActivityMember {
  teachingDeviceUid: string
  /** The student bound to the device. */
  uid: string
  /** The member presents; in a homework collection, it has handed in. */
  isUp: boolean
  status?: MemberStatus
}

/** Snapshot of a running activity. */
export interface TeachingActivityState {
  type: TeachingActivityType
  status: TeachingActivityStatus
  memberList: TeachingActivityMember[]
  /** Differs with the type; each activity knows its own. */
  data?: unknown
  /** Milliseconds since the epoch; absent until a start has completed. */
  startTime?: number
  /** Seating groups that the activity was started for. */
  groupUids?: string[]
}

/** Latest homework collection of a class, in milliseconds since the epoch. No end while it runs. */
export interface HomeworkCollectWindow {
  startTime: number
  endTime?: number
}
