import type { ProcessListType } from '@pages/classroom'
import type { StudentProcess } from '@shared/studentApplications'

/** An application as student devices describe it. `sign` is the signature of the executable. */
export type ProcessReport = StudentProcess

export interface ProcessInfo extends ProcessReport {
  /** `procName` and `sign`, one after the other. */
  key: string
  /** Another application of the list has the same `appName`. */
  appNameSame?: boolean
  type?: ProcessListType
}

export interface WebSiteEntry {
  url: string
  desc: string
  /** When it was added, in milliseconds since the epoch. Old entries have none. */
  id?: string
}

/** A forbidden application, with the students whose devices have run it. */
export interface ViolationRecord extends ProcessInfo {
  teachingDeviceUid: string
  names: string[]
  ips: string[]
}

/** What student devices may run and visit. */
export interface DeviceControlState {
  /** Of the latest class that had any, newest first. */
  violations: { records: ViolationRecord[]; teachingUid: string }
  /** Keys of the allowed applications, newest first. */
  appWhiteKeyList: string[]
  /** Added by the teacher on this computer. */
  localProcessInfoList: ProcessInfo[]
  /** As a student device has listed them. */
  processInfoList?: ProcessInfo[]
  webSiteWhiteList: WebSiteEntry[]
}

export interface DeviceControlActions {
  /** Every known application once, the allowed ones first. */
  getFullProcessList(): ProcessInfo[]
  /** The allowed applications, in the order of their keys. */
  getSelectedProcessList(): ProcessInfo[]
}

export type DeviceControlStoreState = DeviceControlState & DeviceControlActions
