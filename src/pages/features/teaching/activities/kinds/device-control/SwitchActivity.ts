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
    if (this.members.length > 0) this.command(this.switchOff(this.members))
  }

  async updateMembers(members: TeachingActivityMember[]): Promise<MemberChanges> {
    const changes = this.takeMembers(members)
    if (changes.exitList.length > 0) this.command(this.switchOff(changes.exitList))
    if (changes.joinList.length > 0) this.command(this.switchOn(changes.joinList))
    return changes
  }

  /** Devices that return are told again, but nobody tells those that a silent service has left out. */
  private command(sent: Promise<unknown>) {
    this.notWaited(sent)
    sent.catch(() => this.tools.showMessage({ msg: '学生设备可能未收到指令，请重试', type: 'error' }))
  }

  async backActivity(members: TeachingActivityMember[]): Promise<TeachingActivityMember[]> {
    if (this.status !== TeachingActivityStatus.ing) return []
    await this.switchOn(members)
    this.setStatus(members, MemberStatus.ing)
    this.markGone()
    return this.members
  }
}
