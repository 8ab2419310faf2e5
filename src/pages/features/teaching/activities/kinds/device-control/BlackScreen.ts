import { BlackScreenType, type TeachingActivityMember, TeachingActivityType } from '@pages/classroom'
import { isVersionAtLeast } from '@pages/stores/global'
import type { ActivityTools } from '../../activityTools'
import { toDeviceRefs } from '../../memberLists'
import type { InitialActivityState } from '../../teachingActivity'
import { TeachingDetailType } from '../../teachingDetails'
import { SwitchActivity } from './SwitchActivity'

export interface BlackScreenData {
  type: BlackScreenType
  /** Milliseconds since the epoch: with `custom`, when the screens light up again. */
  time?: number
}

/** Older student apps don't know of timed black screens. */
const timedSince = '1.0.13.xxx'

const toSeconds = (timeMs: number) => Math.floor(timeMs / 1000)

export class BlackScreen extends SwitchActivity {
  readonly type = TeachingActivityType.black_screen
  private readonly data?: BlackScreenData

  constructor(tools: ActivityTools, initial: InitialActivityState = {}) {
    super(tools, initial)
    this.data = initial.data as BlackScreenData | undefined
  }

  protected getData() {
    return this.data
  }

  isRunning() {
    const isTimed = this.data?.type === BlackScreenType.custom && this.data.time
    return !isTimed || toSeconds(this.data!.time!) > toSeconds(Date.now())
  }

  async updateMembers(members: TeachingActivityMember[]) {
    const changes = await super.updateMembers(members)
    void this.recordDetail(TeachingDetailType.black_screen, this.members)
    return changes
  }

  protected switchOn(members: TeachingActivityMember[]) {
    return this.callByVersion('classroom.management.turnOffScreen', members, this.data && { data: this.data })
  }
  protected switchOff(members: TeachingActivityMember[]) {
    return this.callByVersion('classroom.management.turnOnScreen', members)
  }

  private callByVersion(method: string, members: TeachingActivityMember[], forNewer?: object) {
    const { teachingDevices } = this.tools.store.get()
    const older: TeachingActivityMember[] = []
    const newer: TeachingActivityMember[] = []
    for (const member of members) {
      const device = teachingDevices.find(({ teachingDeviceUid }) => teachingDeviceUid === member.teachingDeviceUid)
      if (!device) continue
      const group = isVersionAtLeast(timedSince, device.appInfo?.version ?? '') ? newer : older
      group.push(member)
    }
    const call = (group: TeachingActivityMember[], more?: object) =>
      group.length > 0 && this.tools.ws.call(method, { students: toDeviceRefs(group), ...more })
    return Promise.all([call(older), call(newer, forNewer)])
  }
}
