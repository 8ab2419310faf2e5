import type { DeviceItem, DeviceScaleCategory, WakeUpDevice } from '@pages/classroom'

type SavedTile = Pick<DeviceItem, 'uid' | 'type' | 'position' | 'size'> & { children: null }

/** Where a tile or a group of the seating chart stood, without its device. */
export type DeviceItemBaseInfo = Pick<DeviceItem, 'uid' | 'type' | 'position' | 'size' | 'name' | 'column'> & {
  children?: SavedTile[] | null
}

/** The screen recording that runs. */
export interface ScreenRecordInfo {
  /** The video file. */
  path: string
  /** Milliseconds since the epoch. */
  startTime: number
  /** The recorded student device, or any unique id for the teacher's own screen. */
  uid: string
  role: 'teacher' | 'student'
}

/** Rooms are named by their `groupUid`. */
export interface CrossTeachingState {
  /** The seating chart as it is now. */
  deviceItems: DeviceItem[]
  deviceScaleCategory: DeviceScaleCategory
  /** The saved seating chart of each room. */
  deviceItemBaseInfoMap?: Record<string, DeviceItemBaseInfo[] | null>
  deviceItemLayoutLock?: boolean
  /** The devices of each room. Without login, they are the devices of the class. */
  wakeupDeviceMap: Record<string, WakeUpDevice[]>
  screenRecordInfo?: ScreenRecordInfo | null
  /** How far the clipboard has been copied to or from a student. */
  clipboardSyncMessage?: string | null
}

export interface CrossTeachingActions {
  getGroupDeviceItem(): DeviceItem[]
  getUnGroupDeviceItem(): DeviceItem[]
  /** null forgets the layout. */
  setDeviceItemBaseInfo(groupUid: string, layout: DeviceItemBaseInfo[] | null): void
  getDeviceItemBaseInfo(groupUid: string): DeviceItemBaseInfo[] | null
  /** Forgets the saved layout of the room, or of all rooms. */
  clearDeviceCacheInfo(groupUid?: string): void
  /** Reads the devices of a cloud room. When that fails, the earlier list stays. */
  fetchWakeUpDevices(groupUid: string): Promise<void>
  lockDeviceItemLayout(): void
  unLockDeviceItemLayout(): void
}

export type CrossTeachingStoreState = CrossTeachingState & CrossTeachingActions
