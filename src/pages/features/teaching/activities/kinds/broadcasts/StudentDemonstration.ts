import {
  CallStatus,
  MemberStatus,
  screenConfigs,
  ScreenConfigType,
  type TeachingActivityMember,
  TeachingActivityStatus,
  TeachingActivityType,
} from '@pages/classroom'
import {
  failedMembers,
  findPresenter,
  membersAmong,
  membersWithout,
  succeededMembers,
  toDeviceRefs,
} from '../../memberLists'
import { ActivityLock } from '../../rules/ActivityLock'
import type { MemberChanges } from '../../teachingActivity'
import { TeachingDetailType } from '../../teachingDetails'
import { ClassActivity } from '../ClassActivity'

const { leaving, ready, ing } = MemberStatus

/** One student's screen goes to the teacher and the other students. */
export class StudentDemonstration extends ClassActivity {
  readonly type = TeachingActivityType.student_broadcast
  private readonly lock = new ActivityLock()

  requestLock() {
    return this.lock.requestLock()
  }

  async start(members: TeachingActivityMember[]): Promise<MemberChanges | undefined> {
    this.members = members
    if (!this.requestLock()) return
    return this.lock.hold(async () => {
      this.status = TeachingActivityStatus.ing
      const presenter = findPresenter(members)
      const isStarted = presenter && (await this.startScreen(presenter))
      this.checkNotEnded()
      if (!isStarted) throw new Error('start error')
      const { watching } = await this.addReceivers(presenter, membersWithout(members, [presenter]))
      this.checkNotEnded()
      this.setStatus([presenter, ...watching], ing)
      this.markGone()
      void this.recordDetail(TeachingDetailType.broadcast, this.members)
      this.startTime = Date.now()
      return { joinList: this.members, exitList: [] }
    })
  }

  async end() {
    if (this.members.length === 0) return
    this.dispose()
    const presenter = findPresenter(this.members)
    await this.tools.ws.call('student.desktopBroadcast.close', {
      student: presenter && toDeviceRefs([presenter])[0],
      receiveStudents: this.members.filter((member) => member !== presenter),
    })
  }

  /** Another presenter begins anew. The receivers of a presenter who stays are all students of the class already. */
  async updateMembers(members: TeachingActivityMember[]): Promise<MemberChanges | undefined> {
    if (!this.requestLock()) return
    const presenter = findPresenter(this.members)
    const next = findPresenter(members)
    if (presenter?.teachingDeviceUid !== next?.teachingDeviceUid) {
      if (presenter) await this.lock.hold(() => this.end())
      if (next) await this.start(members)
      else this.members = []
    }
    return { joinList: [], exitList: [] }
  }

  async leaveActivity(members: TeachingActivityMember[]) {
    if (this.status !== TeachingActivityStatus.ing) return
    await super.leaveActivity(members)
    if (findPresenter(members)) this.letReceiversWait()
  }

  /** Nobody sees the screen any more, or a new one not yet. Some may have been refused because there was nothing to see. */
  private letReceiversWait() {
    this.setStatus(this.members, ready, ({ status }) => status !== leaving)
  }

  /** The presenter may be among the gone, whatever the others have been told meanwhile. */
  protected markGone() {
    super.markGone()
    if (findPresenter(this.members)?.status === leaving) this.letReceiversWait()
  }

  async backActivity(members: TeachingActivityMember[]): Promise<TeachingActivityMember[]> {
    if (this.status !== TeachingActivityStatus.ing) return []
    const presenter = findPresenter(this.members)
    const returned = findPresenter(members)
    if (returned) {
      if (!(await this.startScreen(returned))) throw new Error('recover start error')
      this.letReceiversWait()
      this.setStatus(members, ready)
      this.setStatus([returned], ing)
      await this.addWaiting(returned)
      return membersAmong(this.members, [returned])
    }
    this.setStatus(members, ready)
    if (presenter?.status === ing) await this.addWaiting(presenter)
    return []
  }

  /** Shows the screen to all who have returned. The refused are asked when they next return. */
  private async addWaiting(presenter: TeachingActivityMember) {
    const waiting = this.members.filter(({ status }) => status === ready)
    const { watching, refused } = await this.addReceivers(presenter, waiting)
    this.setStatus(watching, ing, ({ status }) => status === ready)
    this.setStatus(refused, leaving)
    this.markGone()
  }

  private async startScreen(presenter: TeachingActivityMember): Promise<boolean> {
    const isSoundOn = !this.tools.settings().forTeacherSetting.broadcastOnlyScene
    const reply = await this.tools.ws.call('student.desktopBroadcast.start', {
      student: toDeviceRefs([presenter])[0],
      screenConfig: screenConfigs[ScreenConfigType.detail],
      audioConfig: { enableMic: isSoundOn, enableSpeaker: isSoundOn },
    })
    return reply?.status === CallStatus.success
  }

  private async addReceivers(student: TeachingActivityMember, receiveStudents: TeachingActivityMember[]) {
    // It may have ended while it came back.
    if (receiveStudents.length === 0 || this.status === TeachingActivityStatus.end) return { watching: [], refused: [] }
    const reply = await this.tools.ws.call('student.desktopBroadcast.addStudent', {
      student,
      receiveStudents,
      broadcastConfig: { audioMute: false },
    })
    return { watching: succeededMembers(receiveStudents, reply), refused: failedMembers(receiveStudents, reply) }
  }
}
