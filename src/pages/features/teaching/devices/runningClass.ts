import type {
  CancelableEvents,
  DeviceItem,
  DeviceItemManager,
  TeachingActivityMember,
  TeachingActivityStatus,
  TeachingActivityType,
  TeachingDevice,
} from '@pages/classroom'
import type { StoreApi } from '@pages/stores'

/** What an activity has to say to the teacher. */
export interface ActivityMessage {
  msg?: string
  type?: 'success' | 'error' | 'warning' | 'info'
  success?: boolean
}

export interface RunningActivity {
  getType(): TeachingActivityType
  getStatus(): TeachingActivityStatus
  getMemberList(): TeachingActivityMember[]
}

/** The classroom activities that devices take part in. */
export interface ClassActivities {
  readonly teachingActivities: RunningActivity[]
  getActivity(type: TeachingActivityType, status?: TeachingActivityStatus): RunningActivity | undefined
  findMember(teachingDeviceUid: string, type: TeachingActivityType): TeachingActivityMember | undefined
  canJoinActivity(device: TeachingDevice, type?: TeachingActivityType): boolean
  /** null: the teacher keeps an activity that speaks against it. */
  createActivity(type: TeachingActivityType, options: { devices: TeachingDevice[] }): Promise<RunningActivity | null>
  startActivity(type: TeachingActivityType, devices: TeachingDevice[]): Promise<ActivityMessage>
  quickActivity(
    action: 'join' | 'exit',
    devices: TeachingDevice[],
    type: TeachingActivityType,
  ): Promise<ActivityMessage | undefined>
  endActivity(type: TeachingActivityType): ActivityMessage | undefined
  leaveActivity(devices: TeachingDevice[]): unknown
  backActivity(devices: TeachingDevice[]): unknown
}

/** What the activities tell the page that shows them. */
export interface ActivityEvents {
  updateMembers: { activity: RunningActivity; joinList: TeachingActivityMember[]; exitList: TeachingActivityMember[] }
  end: RunningActivity
}

/** The discussion of the class, in the groups of the seating chart. */
export interface ClassDiscussion {
  updateGroups(groups: DeviceItem[]): unknown
  notifyStudentStartDiscussion(devices: TeachingDevice[]): unknown
  notifyStudentEndDiscussion(devices: TeachingDevice[]): unknown
  notifyStudentUpdateGroupInfo(devices: TeachingDevice[]): unknown
  notifyStudentUpdateDisplayKey(devices: TeachingDevice[]): unknown
}

/** Keeps the clipboards of the teacher and of remote-controlled students in step. */
export interface ClipboardSharing {
  startClipboardSharing(): Promise<unknown>
  stopClipboardSharing(): unknown
  /** The teacher turns to the student's screen. */
  active(): unknown
  /** The teacher turns away from it. */
  unActive(): unknown
}

export interface RunningExam {
  examsInfo: {
    examUid: string
    /** Whose exam it is. */
    classUid?: string
    /** Seconds since 1970. */
    endTime: number
  } | null
  /** Opens the dialog of the exam. */
  settingsModalVisible: boolean
}

/** The parts of a running class that need each other. One page runs them all: the main window's. */
export interface RunningClass {
  activities: ClassActivities
  activityEvents: Pick<CancelableEvents<ActivityEvents>, 'on' | 'off'>
  seating: DeviceItemManager
  discussion: ClassDiscussion
  clipboardSharing: ClipboardSharing
  screenRecord: {
    startStudentScreenRecord(device: TeachingDevice): Promise<unknown>
    stopStudentScreenRecord(): unknown
    /** Forgets a recording that has ended with its picture. */
    clearRecords(): void
  }
  /** Where the exam pages keep the exam that runs. */
  exams: Pick<StoreApi<RunningExam>, 'get' | 'onChange'> & {
    set(change: Pick<RunningExam, 'settingsModalVisible'>): void
  }
  /** Tells devices of the exam that runs, if there is one. */
  examNotifier: { notifyPlay(teachingDeviceUids: string[]): unknown }
}

const provided: Partial<RunningClass> = {}

/** The main window puts the class together before it shows or starts anything of it. */
export function provideRunningClass(parts: RunningClass) {
  Object.assign(provided, parts)
}

/** Each part can be read once the class is put together; before that, and in other windows, reading it throws. */
export const runningClass = new Proxy(provided as RunningClass, {
  get(parts, name: keyof RunningClass) {
    const part = parts[name]
    if (!part)
      throw new Error(`This page runs no class, so "${name}" is missing. The main window's classServices has it.`)
    return part
  },
})
