import { type TeachingActivityMember, TeachingActivityStatus, TeachingActivityType } from '@pages/classroom'
import { membersWithout, toUids } from '../../memberLists'
import type { ActivityTools } from '../../activityTools'
import type { InitialActivityState } from '../../teachingActivity'
import { SwitchActivity } from './SwitchActivity'

/** The students who have raised a hand. */
export class HandsUp extends SwitchActivity {
  readonly type = TeachingActivityType.handsUp
  private readonly data: unknown

  constructor(tools: ActivityTools, initial?: InitialActivityState) {
    super(tools, initial)
    this.data = initial?.data
  }

  protected getData() {
    return this.data
  }

  /** A student who is gone has no hand raised, neither on the wall nor on return. */
  async leaveActivity(members: TeachingActivityMember[]) {
    if (this.status !== TeachingActivityStatus.ing) return
    this.members = membersWithout(this.members, members)
    this.tools.store.get().updateDeviceTeachingType(toUids(members), 'exit', this.type)
    this.tellChange()
  }

  async backActivity() {
    return []
  }

  /** A hand may be heard of before its device counts as connected. It goes down like the others. */
  protected markGone() {}

  protected switchOn(members: TeachingActivityMember[]) {
    return this.tools.ykr.forwardToStudent('teacher.handsUp.start', toUids(members), null)
  }
  protected switchOff(members: TeachingActivityMember[]) {
    return this.tools.ykr.forwardToStudent('teacher.handsUp.cancel', toUids(members), null)
  }
}
