import type { BindMode } from './classroomEnums'
import type { DeviceSortKey, TeachingDevice } from './devices'
import type { InClassInfo } from './people'

/** Who sits at the devices of a class. */
export type ClassMembers = Pick<InClassInfo, 'classInfo' | 'students'>

/** What a listener of a cancellable event may answer: stop the command, or change what it acts on. */
export type CancelableAnswer<Value> = { canceled?: boolean; args?: Value } | void

type CancelableListener<Value> = (value: Value) => CancelableAnswer<Value> | Promise<CancelableAnswer<Value>>

/** Events by name with their payloads. */
export interface CancelableEvents<Events> {
  /** `prepend` puts the listener before all others. */
  on<Name extends keyof Events>(name: Name, listener: CancelableListener<Events[Name]>, prepend?: boolean): unknown
  off<Name extends keyof Events>(name: Name, listener: CancelableListener<Events[Name]>): void
  emit<Name extends keyof Events>(name: Name, value: Events[Name]): void
  /** Asks each listener in turn. `success` is false when one of them cancelled. */
  emitSync<Name extends keyof Events>(
    name: Name,
    value: Events[Name],
  ): Promise<{ success: boolean; args: Events[Name] }>
}

export interface DeviceManagerEvent {
  devicesOnline: TeachingDevice[]
  devicesOffline: TeachingDevice[]
  teacherDeviceOnline: TeachingDevice | null
  teacherDeviceOffline: TeachingDevice | null
  devicesStartMonitor: TeachingDevice[]
  devicesStartWakeUp: TeachingDevice[]
  devicesWakeUpError: TeachingDevice[]
  deviceSnapshot: { teachingDeviceUid: string; fileCid: string; fileName: string }
  deviceSnapshotSaveError: { teachingDeviceUid: string } | null
  // Asked before a command is sent; a listener may cancel it.
  devicesClearScreen: TeachingDevice[]
  devicesReboot: TeachingDevice[]
  /** `delay` in seconds, 0 for at once. */
  decvicesShutDown: { devices: TeachingDevice[]; delay: number }
  devicesWakeUp: TeachingDevice[]
  devicesUnBind: TeachingDevice[]
}

/** A student asks, on the device, to be bound to it. */
export interface StudentBindRequest {
  teachingDeviceUid: string
  bindUserUid: string
  bindUserName: string
  requestId: string
}

/**
 * Keeps the student devices of the running class. Commands ask the teacher first unless `skipConfirm` is set, and
 * reject when the teacher declines.
 */
export interface DeviceManager {
  readonly emitter: CancelableEvents<DeviceManagerEvent>
  destroyFunctions: (() => void)[]
  init(): void
  destroy(): void
  clearState(): void
  isEnableMute(): boolean
  /** Tells the teacher when no device is connected. */
  isSomeoneOnline(): boolean

  fetchNewDevices(): Promise<void>
  /** What the store is to know of the devices of a class that is about to begin. */
  fetchDevicesAhead(
    teachingUid: string,
    clazz: Promise<ClassMembers>,
  ): Promise<{
    teachingDevices: TeachingDevice[]
    teacherDevice: TeachingDevice | null
    teachingDeviceSortKey?: DeviceSortKey
  }>
  fetchDevicesFromCloud(): Promise<{ newDevices: TeachingDevice[]; teacherDevice: TeachingDevice | null }>
  fetchDevicesFromLocal(): Promise<TeachingDevice[]>
  fetchDevicesFromPoxlan(): Promise<TeachingDevice[]>
  syncPoxlanDevices(): Promise<void>
  getRetryFetchDevicesCount(): number
  connectDevices(devices: TeachingDevice[]): Promise<void>
  startReconnectDevicesTask(immediate?: boolean): void
  stopReconnectDevicesTask(): void
  startDeviceMonitor(): void

  shutdown(devices: TeachingDevice[], skipConfirm?: boolean): Promise<void>
  reboot(devices: TeachingDevice[], skipConfirm?: boolean): Promise<void>
  clearScreen(devices: TeachingDevice[], skipConfirm?: boolean): Promise<void>
  wakeUpDevices(devices: TeachingDevice[], skipConfirm?: boolean): Promise<void>
  syncWakeUpDeviceQueue(): void
  saveSnapshot(device: TeachingDevice): Promise<void>

  bind(devices: TeachingDevice[], mode: BindMode): Promise<void>
  unBind(devices: TeachingDevice[], skipConfirm?: boolean): Promise<void>
  finishBind(request: StudentBindRequest): void
}
