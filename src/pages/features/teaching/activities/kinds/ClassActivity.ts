import {
  DeviceStatus,
  MemberStatus,
  type TeachingActivityMember,
  type TeachingActivityState,
  TeachingActivityStatus,
  type TeachingActivityType,
} from '@pages/classroom'
import type { ActivityTools } from '../activityTools'
import { membersWithout, setMembersStatus } from '../memberLists'
import type { InitialActivityState, MemberChanges, TeachingActivity } from '../teachingActivity'
import type { TeachingDetailType } from '../teachingDetails'

const { prepare, ing, manage, end } = TeachingActivityStatus

/** What all activities have in common. */
export abstract class ClassActivity implements TeachingActivity {
  abstract readonly type: TeachingActivityType
  protected members: TeachingActivityMember[]
  protected status: TeachingActivityStatus
  protected startTime?: number
  private readonly listeners = new Set<() => void>()

  constructor(
    protected readonly tools: ActivityTools,
    initial: InitialActivityState = {},
  ) {
    this.members = initial.memberList ?? []
    this.status = initial.status ?? TeachingActivityStatus.pending
    this.startTime = initial.startTime
  }

  abstract start(members: TeachingActivityMember[], groupUids?: string[]): Promise<MemberChanges | undefined>
  abstract end(): Promise<void>
  abstract updateMembers(members: TeachingActivityMember[]): Promise<MemberChanges | undefined>
  abstract backActivity(members: TeachingActivityMember[]): Promise<TeachingActivityMember[]>

  getState(): TeachingActivityState {
    const { type, status, members: memberList, startTime } = this
    return { type, status, memberList, data: this.getData(), startTime }
  }
  getStatus() {
    return this.status
  }
  getType() {
    return this.type
  }
  getMemberList() {
    return this.members
  }

  dispose() {
    this.status = end
  }

  prepare() {
    this.status = prepare
  }
  manage() {
    if (this.status === ing) this.status = manage
  }
  exitManage() {
    if (this.status === manage) this.status = ing
  }

  async leaveActivity(members: TeachingActivityMember[]) {
    if (this.status === ing) this.setStatus(members, MemberStatus.leaving)
  }

  requestLock() {
    return true
  }
  isRunning() {
    return true
  }
  updateData(_data: unknown) {}

  onUpdateState(listener: () => void) {
    this.listeners.add(listener)
    return () => void this.listeners.delete(listener)
  }
  protected tellChange() {
    for (const listener of this.listeners) listener()
  }

  protected getData(): unknown {
    return null
  }

  protected setStatus(
    targets: TeachingActivityMember[],
    status: MemberStatus,
    predicate?: (member: TeachingActivityMember) => boolean,
  ) {
    this.members = setMembersStatus(this.members, targets, status, predicate)
  }

  /** For who is away at the start or goes during it: only those who have left are taken back in. */
  protected markGone() {
    const { teachingDevices } = this.tools.store.get()
    const gone = teachingDevices.filter(({ deviceStatus }) => deviceStatus !== DeviceStatus.connected)
    this.members = setMembersStatus(this.members, gone, MemberStatus.leaving)
  }

  /** Takes these members in place of the former ones. Those who are new and there take part at once. */
  protected takeMembers(members: TeachingActivityMember[]): MemberChanges {
    const joinList = membersWithout(members, this.members)
    const exitList = membersWithout(this.members, members)
    this.members = setMembersStatus(members, joinList, MemberStatus.ing)
    this.markGone()
    return { joinList, exitList }
  }

  /** The teacher may end an activity while it starts; it must go no further then. */
  protected checkNotEnded() {
    if (this.status === end) throw new Error('invalidation')
  }

  protected recordDetail(type: TeachingDetailType, members: TeachingActivityMember[]) {
    const { teacherDevice } = this.tools.store.get()
    return this.tools.recordTeachingDetail(type, members, teacherDevice?.teachingDeviceUid)
  }

  /** For messages that nothing waits for: a device that misses one is told again when it returns. */
  protected notWaited(sent: Promise<unknown>) {
    sent.catch((error: unknown) => this.tools.logger.error('[activity]', this.type, error))
  }
}
