import { MemberStatus, type TeachingActivityMember, TeachingActivityStatus } from '@pages/classroom'
import type { MemberChanges } from '../../teachingActivity'
import { ClassActivity } from '../ClassActivity'

/** Switches something on on the devices of its members, and off again. */
export abstract class SwitchActivity extends ClassActivity {
  protected abstract switchOn(members: TeachingActivityMember[]): Promise<unknown>
  protected abstract switchOff(members: TeachingActivityMember[]): Promise<unknown>

  async start(members: TeachingActivityMember[]): Promise<MemberChanges | undefined> {
    this.status = TeachingActivityStatus.ing
    const changes = await this.updateMembers(members)
    this.startTime = Date.now()
    return changes
  }

  async end() {
    this.dispose()
    if (this.members.length > 0) this.notWaited(this.switchOff(this.members))
  }

  async updateMembers(members: TeachingActivityMember[]): Promise<MemberChanges> {
    const changes = this.takeMembers(members)
    if (changes.exitList.length > 0) this.notWaited(this.switchOff(changes.exitList))
    if (changes.joinList.length > 0) this.notWaited(this.switchOn(changes.joinList))
    return changes
  }

  async backActivity(members: TeachingActivityMember[]): Promise<TeachingActivityMember[]> {
    if (this.status !== TeachingActivityStatus.ing) return []
    await this.switchOn(members)
    this.setStatus(members, MemberStatus.ing)
    return this.members
  }
}
