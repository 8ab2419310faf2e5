import { type TeachingActivityMember, TeachingActivityType } from '@pages/classroom'
import { toUids } from '../../memberLists'
import { SwitchActivity } from './SwitchActivity'

export class NetworkCut extends SwitchActivity {
  readonly type = TeachingActivityType.offline

  protected switchOn(members: TeachingActivityMember[]) {
    return this.tools.ykr.forwardToStudent('teacher.offline.start', toUids(members), null)
  }
  protected switchOff(members: TeachingActivityMember[]) {
    return this.tools.ykr.forwardToStudent('teacher.offline.end', toUids(members), null)
  }
}
