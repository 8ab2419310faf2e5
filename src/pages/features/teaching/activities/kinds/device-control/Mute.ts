import { type TeachingActivityMember, TeachingActivityType } from '@pages/classroom'
import { toDeviceRefs } from '../../memberLists'
import { SwitchActivity } from './SwitchActivity'

export class Mute extends SwitchActivity {
  readonly type = TeachingActivityType.mute

  protected switchOn(members: TeachingActivityMember[]) {
    return this.tools.ws.call('classroom.management.turnOnMute', { students: toDeviceRefs(members) })
  }
  protected switchOff(members: TeachingActivityMember[]) {
    return this.tools.ws.call('classroom.management.turnOffMute', { students: toDeviceRefs(members) })
  }
}
