import type {
  DeviceItemManager,
  TeachingActivityMember,
  TeachingActivityStatus,
  TeachingActivityType,
  TeachingDevice,
} from '@pages/classroom'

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
  createActivity(type: TeachingActivityType): Promise<RunningActivity | null>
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

/** What else runs in a class and is to hear of its devices. */
export interface ClassPartners {
  activities: ClassActivities
  seating?: DeviceItemManager
  screenRecord?: {
    startStudentScreenRecord(device: TeachingDevice): Promise<unknown>
    stopStudentScreenRecord(): unknown
    /** Forgets a recording that has ended with its picture. */
    clearRecords(): void
  }
  discussion?: {
    notifyStudentStartDiscussion(devices: TeachingDevice[]): unknown
    notifyStudentEndDiscussion(devices: TeachingDevice[]): unknown
  }
  /** Tells devices of the exam that runs, if there is one. */
  examNotifier?: { notifyPlay(teachingDeviceUids: string[]): unknown }
}

const noActivities: ClassActivities = {
  teachingActivities: [],
  getActivity: () => undefined,
  findMember: () => undefined,
  canJoinActivity: () => false,
  createActivity: async () => null,
  startActivity: async () => ({}),
  quickActivity: async () => undefined,
  endActivity: () => undefined,
  leaveActivity() {},
  backActivity() {},
}

export const classPartners: ClassPartners = { activities: noActivities }

/** The main window hands over what it runs of a class before it starts the device manager. */
export function provideClassPartners(partners: Partial<ClassPartners>) {
  Object.assign(classPartners, partners)
}
