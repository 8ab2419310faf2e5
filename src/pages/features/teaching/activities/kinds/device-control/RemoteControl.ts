import { type TeachingActivityMember, TeachingActivityType } from '@pages/classroom'
import type { ActivityTools } from '../../activityTools'
import { toUids } from '../../memberLists'
import type { InitialActivityState } from '../../teachingActivity'
import { SwitchActivity } from './SwitchActivity'

/** The teacher works on students' devices, and their clipboards stay in step. */
export class RemoteControl extends SwitchActivity {
  readonly type = TeachingActivityType.remoteControl
  private readonly clipboardSharing: boolean

  constructor(tools: ActivityTools, initial?: InitialActivityState) {
    super(tools, initial)
    this.clipboardSharing = tools.settings().remoteControlSetting.clipboard.sync
  }

  async start(members: TeachingActivityMember[]) {
    const changes = await super.start(members)
    await this.tools.clipboardSharing().startClipboardSharing()
    return changes
  }

  dispose() {
    super.dispose()
    void this.tools.clipboardSharing().stopClipboardSharing()
  }

  protected async switchOn(members: TeachingActivityMember[]) {
    const { clipboardSharing } = this
    this.notWaited(
      this.tools.ykr.forwardToStudent('teacher.remoteControl.start', toUids(members), { clipboardSharing }),
    )
  }
  protected switchOff(members: TeachingActivityMember[]) {
    return this.tools.ykr.forwardToStudent('teacher.remoteControl.close', toUids(members), null)
  }
}
