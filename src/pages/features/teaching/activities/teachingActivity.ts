import type {
  TeachingActivityMember,
  TeachingActivityState,
  TeachingActivityStatus,
  TeachingActivityType,
} from '@pages/classroom'

/** Who came into an activity and who left it. */
export interface MemberChanges {
  joinList: TeachingActivityMember[]
  exitList: TeachingActivityMember[]
}

/** What an activity begins with. After a restart, what was stored of it. */
export type InitialActivityState = Partial<TeachingActivityState>

/** One activity of the running class on its student devices. */
export interface TeachingActivity {
  getState(): TeachingActivityState
  getStatus(): TeachingActivityStatus
  getType(): TeachingActivityType
  getMemberList(): TeachingActivityMember[]

  prepare(): void
  /** `groupUids`: the seating groups it is started for. */
  start(members: TeachingActivityMember[], groupUids?: string[]): Promise<MemberChanges | undefined>
  /** Undoes the activity on the devices of its members. */
  end(): Promise<void>
  /** Lets go of what it holds on this computer. The devices are told nothing. */
  dispose(): void
  /** From running to being managed, and back. Any other status stays. */
  manage(): void
  exitManage(): void

  /** Takes these members in place of the ones it has. */
  updateMembers(members: TeachingActivityMember[]): Promise<MemberChanges | undefined>
  /** The devices of these members have gone offline. */
  leaveActivity(members: TeachingActivityMember[]): Promise<void>
  /** They are online again. Gives the members whom the activity reports as back. */
  backActivity(members: TeachingActivityMember[]): Promise<TeachingActivityMember[]>

  /** false while it waits for the devices. */
  requestLock(): boolean
  /** false: its time is up. */
  isRunning(): boolean
  /** Changes what only this kind of activity has. */
  updateData(data: unknown): void
  /** Tells of changes that the activity makes by itself. */
  onUpdateState(listener: () => void): () => void
}
