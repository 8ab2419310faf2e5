import type {
  TeachingActivityMember,
  TeachingActivityStatus,
  TeachingActivityType,
  TeachingDevice,
} from '@pages/classroom'
import type { ActivityMessage } from '@pages/features/teaching/devices'
import type { CancelableEmitter } from '@pages/window-system'
import type { InitialActivityState, MemberChanges, TeachingActivity } from './teachingActivity'

export interface ActivityManagerEvent {
  start: TeachingActivity
  /** The activity is still listed. */
  end: TeachingActivity
  updateMembers: { activity: TeachingActivity } & MemberChanges
  backActivity: { activity: TeachingActivity; members: TeachingActivityMember[] }
  /** The activities of a class that still runs are about to be restored. */
  startRecover: undefined
}

/** Asks whether a running activity may end in favour of a new one. Returns what takes the question away. */
export type ConfirmActivityConflict = (
  running: TeachingActivityType,
  wanted: TeachingActivityType,
  answer: { onOk(): void; onCancel(): void },
) => () => void

export interface CreateActivityOptions {
  showFn?: ConfirmActivityConflict
  state?: InitialActivityState
  /** Whom it is meant for. Nothing ends for its sake as long as none of them could join. */
  devices?: TeachingDevice[]
  /** Leaves the activity in the status of `state`. */
  notPrepare?: boolean
}

/**
 * Holds the activities of the running class: which may run side by side, who takes part, how they start and end.
 * It lives in the main window; other windows ask it through `ActivityProxy`.
 */
export interface ActivityManager {
  readonly emitter: CancelableEmitter<ActivityManagerEvent>
  /** Newest first. */
  readonly teachingActivities: TeachingActivity[]
  updateActivities(activities: TeachingActivity[]): void

  init(): void
  healthCheck(): void
  /** Forgets the activities; the devices are told nothing. */
  clear(): void
  destroy(): void
  listenNative(): void

  backActivity(devices: Pick<TeachingDevice, 'teachingDeviceUid'>[]): Promise<void>
  leaveActivity(devices: Pick<TeachingDevice, 'teachingDeviceUid'>[]): Promise<void>

  existActivity(type: TeachingActivityType, status?: TeachingActivityStatus): Promise<boolean>
  /** The newest that matches what is given. `pending` counts as not given. */
  getActivity(type?: TeachingActivityType, status?: TeachingActivityStatus): TeachingActivity | undefined
  getCurrentSelectedActivity(): TeachingActivity | undefined
  findMember(teachingDeviceUid: string, type: TeachingActivityType): TeachingActivityMember | undefined
  canJoinActivity(device: TeachingDevice, type?: TeachingActivityType): boolean

  /** null: the teacher keeps an activity that speaks against it. */
  createActivity(type: TeachingActivityType, options?: CreateActivityOptions): Promise<TeachingActivity | null>
  /** Whoever wanted the activity has gone: the teacher is no longer asked about it. */
  withdrawQuestion(type: TeachingActivityType): void
  checkCanStart(
    type: TeachingActivityType,
    devices: TeachingDevice[],
  ): ActivityMessage & { members?: TeachingActivityMember[] }
  /** `message` replaces the text for success. */
  startActivity(
    type: TeachingActivityType,
    devices: TeachingDevice[],
    groupUids?: string[],
    message?: string,
  ): Promise<ActivityMessage>
  /** Doesn't wait for the devices. */
  endActivity(type: TeachingActivityType): ActivityMessage | undefined
  endActivityAsync(type: TeachingActivityType): Promise<ActivityMessage | undefined>
  /** Drops an activity that was prepared and not started. */
  cancelActivity(type: TeachingActivityType): void
  removeActivity(type: TeachingActivityType): void

  manageActivity(type: TeachingActivityType): void
  exitManageActivity(type: TeachingActivityType): void
  toggleManageActivity(type: TeachingActivityType): void

  updateActivityMembers(type: TeachingActivityType, members: TeachingActivityMember[]): Promise<void>
  /** Takes devices into an activity, which starts with the first, or out of it, which ends it with the last. */
  quickActivity(
    action: 'join' | 'exit',
    devices: TeachingDevice[],
    type: TeachingActivityType,
  ): Promise<ActivityMessage | undefined>
}
