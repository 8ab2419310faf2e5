import { MemberStatus, type TeachingActivityMember, TeachingActivityStatus } from '@pages/classroom'
import type { MemberChanges } from '../../teachingActivity'
import { untoldDevices } from '../../untoldDevices'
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
    if (this.members.length > 0) this.command(this.switchOff(this.members))
  }

  async updateMembers(members: TeachingActivityMember[]): Promise<MemberChanges> {
    const changes = this.takeMembers(members)
    if (changes.exitList.length > 0) this.command(this.switchOff(changes.exitList))
    if (changes.joinList.length > 0) this.command(this.switchOn(changes.joinList))
    return changes
  }

  private command(sent: Promise<unknown>) {
    this.notWaited(sent)
    sent.catch(() => this.tools.showMessage(untoldDevices))
  }

  async backActivity(members: TeachingActivityMember[]): Promise<TeachingActivityMember[]> {
    if (this.status !== TeachingActivityStatus.ing) return []
    await this.switchOn(members)
    this.setStatus(members, MemberStatus.ing)
    this.markGone()
    return this.members
  }
}
