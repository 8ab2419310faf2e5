import {
  BroadcastDisplayMode,
  MemberStatus,
  type TeachingActivityMember,
  TeachingActivityStatus,
  TeachingActivityType,
} from '@pages/classroom'
import type { ActivityTools } from '../../activityTools'
import { failedMembers, findPresenter, succeededMembers } from '../../memberLists'
import type { InitialActivityState } from '../../teachingActivity'
import { TeacherScreenActivity, wireDisplayMode } from './TeacherScreenActivity'

const { ready, ing } = MemberStatus

/** The one who takes over sees the teacher's screen in a window, all others fill theirs with it. */
const forPresenter = { audioMute: false, displayMode: wireDisplayMode.normal }
const forReceivers = { audioMute: false, displayMode: wireDisplayMode.fullscreen }

/** A student takes over the teacher's computer, and the others may watch. */
export class TakeOver extends TeacherScreenActivity {
  readonly type = TeachingActivityType.take_over_teacher
  private readonly data: { displayMode: BroadcastDisplayMode }

  constructor(tools: ActivityTools, initial: InitialActivityState = {}) {
    super(tools, initial)
    this.data = { displayMode: BroadcastDisplayMode.fullscreen, ...(initial.data as object | null) }
  }

  protected getData() {
    return this.data
  }

  protected async applyChanges(added: TeachingActivityMember[], removed: TeachingActivityMember[]) {
    const presenter = findPresenter(added)
    const handedOver = presenter ? await this.handOver(presenter) : { joined: [], refused: [] }
    await this.remove(removed)
    const watching = await this.add(
      added.filter(({ isUp }) => !isUp),
      forReceivers,
    )
    return {
      joined: [...handedOver.joined, ...watching.joined],
      refused: [...handedOver.refused, ...watching.refused],
    }
  }

  private async handOver(presenter: TeachingActivityMember) {
    const seeing = await this.add([presenter], forPresenter)
    if (seeing.joined.length === 0 || this.status === TeachingActivityStatus.end) return seeing
    const reply = await this.tools.ykr.forwardToStudent('teacher.takeover.start', [presenter.teachingDeviceUid], null)
    return { joined: succeededMembers([presenter], reply), refused: failedMembers([presenter], reply) }
  }

  /** Without the student nobody has taken over. */
  protected confirmPresenter() {
    if (findPresenter(this.members)?.status !== ing) throw new Error('start error')
  }

  async backActivity(members: TeachingActivityMember[]) {
    const receivers = members.filter(({ isUp }) => !isUp)
    this.setStatus(receivers, ready)
    await this.addBack(receivers, { ...forReceivers, audioMute: this.isSoundOff() })
    const presenter = findPresenter(members)
    if (presenter) this.setStatus((await this.handOver(presenter)).joined, ing)
    return []
  }
}
