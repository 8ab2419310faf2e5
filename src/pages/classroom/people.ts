import type { DeviceBindState, GroupOrigin } from './appModeEnums'
import type { TeachingNoticeType } from './classroomEnums'

/** The signed-in teacher. */
export interface UserInfo {
  nickname: string
  phone: string
  photoUrl: string
  realName: string
  token: string
  unitId: string
  unitName: string
  userId: string
  userName: string
}

/** This computer as a device of the classroom. */
export interface DeviceInfo {
  /** Its id on the cloud's link to devices; empty until the classroom service has told it. */
  deviceId: string
  version: string
  serviceVersion: string
  iotConnected: boolean
  wsConnected: boolean
  accConnected: boolean
  ip: string
  system?: Record<string, unknown>
}

/** Which school and room this computer belongs to. */
export interface DeviceBindInfo {
  unitId: string
  unitName: string
  groupUid: string
  groupName?: string
  bindStatus: DeviceBindState
  ipAddress: string
  superManagerInfo?: { userName: string }
}

/** A room of student devices. */
export interface GroupInfo {
  groupUid: string
  groupName: string
  groupOrigin: GroupOrigin
  /** A class runs in the room. */
  teachingStatus: boolean
}

export interface WorkspaceClass {
  classUid: string
  className: string
  unitId: string
  unitName?: string
  /** The school's default class can be taught without students. */
  defaultClass: boolean
  studentCount: number
  stageCode: string
  campusId: string
  campusName: string
  gradeCode: number
  /** Its group, once the classes are grouped by school stage. */
  groupUid?: string
}

export interface ClassStudent {
  studentUid: string
  studentName: string
  studentCode: string
}

/** The running class. Without login, `classInfo` is an empty record and there are no students. */
export interface InClassInfo {
  teachingUid: string
  classInfo: Partial<WorkspaceClass>
  students: ClassStudent[]
  groupInfo: GroupInfo
  teachingDuration: number
}

/** One notice above the screen wall. */
export interface TeachingNotice {
  id: string
  type: TeachingNoticeType
  message: string
  /** The teacher can't close it. */
  noClosed?: boolean
}
