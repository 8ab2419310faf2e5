import {
  CallStatus,
  MemberStatus,
  screenConfigs,
  ScreenConfigType,
  type TeachingActivityMember,
  TeachingActivityStatus,
} from '@pages/classroom'
import type { ActivityTools } from '../../activityTools'
import { failedMembers, findPresenter, membersWithout, setMembersStatus, succeededMembers } from '../../memberLists'
import { ActivityLock } from '../../rules/ActivityLock'
import type { InitialActivityState, MemberChanges } from '../../teachingActivity'
import { ClassActivity } from '../ClassActivity'

const { leaving, ready, ing } = MemberStatus

interface BroadcastConfig {
  audioMute: boolean
  displayMode: number
}

/** How students show the teacher's screen, in the classroom service's numbers. */
export const wireDisplayMode = { fullscreen: 0, normal: 1, none: 2 }

interface AddedMembers {
  joined: TeachingActivityMember[]
  refused: TeachingActivityMember[]
}

/** Sends the teacher's screen or voice to students. */
export abstract class TeacherScreenActivity extends ClassActivity {
  private readonly lock = new ActivityLock()
  private groupUids?: string[]

  constructor(tools: ActivityTools, initial: InitialActivityState = {}) {
    super(tools, initial)
    this.groupUids = initial.groupUids
  }

  /** Adds and removes the members on the devices. Whoever is away isn't among the added. */
  protected abstract applyChanges(
    added: TeachingActivityMember[],
    removed: TeachingActivityMember[],
  ): Promise<AddedMembers>

  getState() {
    return { ...super.getState(), groupUids: this.groupUids }
  }

  requestLock() {
    return this.lock.requestLock()
  }

  async start(members: TeachingActivityMember[], groupUids?: string[]) {
    if (!this.requestLock()) return
    this.status = TeachingActivityStatus.ing
    this.groupUids = groupUids
    await this.lock.hold(async () => {
      const isStarted = await this.startScreen()
      this.checkNotEnded()
      if (!isStarted) throw new Error('start error')
    })
    const changes = await this.updateMembers(members)
    this.confirmPresenter()
    this.startTime = Date.now()
    return changes
  }

  async end() {
    const isStarted = this.status !== TeachingActivityStatus.prepare
    this.dispose()
    if (isStarted) await this.tools.ws.call('teacher.desktopBroadcast.close', null)
  }

  async updateMembers(members: TeachingActivityMember[]): Promise<MemberChanges | undefined> {
    if (!this.requestLock()) return
    return this.lock.hold(async () => {
      const added = membersWithout(members, this.members)
      const removed = membersWithout(this.members, members).filter(({ isUp }) => !isUp)
      const isAway = ({ status }: TeachingActivityMember) => status === leaving
      const { joined, refused } = await this.applyChanges(
        added.filter((member) => !isAway(member)),
        removed,
      )
      this.members = setMembersStatus(setMembersStatus(members, joined, ing), refused, leaving)
      this.markGone()
      return { joinList: joined, exitList: removed }
    })
  }

  protected confirmPresenter() {
    const presenter = findPresenter(this.members)
    if (presenter) this.setStatus([presenter], ing)
  }

  protected isSoundOff() {
    return this.tools.settings().forTeacherSetting.broadcastOnlyScene
  }

  protected screenOptions(): { enable: boolean; enableMic: boolean; enableSpeaker: boolean } {
    const isSoundOn = !this.isSoundOff()
    return { enable: true, enableMic: isSoundOn, enableSpeaker: isSoundOn }
  }

  protected async startScreen(): Promise<boolean> {
    const { enable, ...audioConfig } = this.screenOptions()
    const reply = await this.tools.ws.call('teacher.desktopBroadcast.start', {
      students: [],
      screenConfig: { ...screenConfigs[ScreenConfigType.detail], enable },
      audioConfig,
    })
    return reply?.status === CallStatus.success
  }

  protected async add(members: TeachingActivityMember[], broadcastConfig: BroadcastConfig): Promise<AddedMembers> {
    // It may have ended while it came back.
    if (members.length === 0 || this.status === TeachingActivityStatus.end) return { joined: [], refused: [] }
    const reply = await this.tools.ws.call('teacher.desktopBroadcast.addStudent', {
      students: members,
      broadcastConfig,
    })
    return { joined: succeededMembers(members, reply), refused: failedMembers(members, reply) }
  }

  protected async remove(members: TeachingActivityMember[]) {
    if (members.length > 0) await this.tools.ws.call('teacher.desktopBroadcast.removeStudent', { students: members })
  }

  /** Takes returned receivers back in, unless they have left again meanwhile. The refused are asked when they next return. */
  protected async addBack(members: TeachingActivityMember[], config: BroadcastConfig) {
    const { joined, refused } = await this.add(members, config)
    this.setStatus(joined, ing, ({ status }) => status === ready)
    this.setStatus(refused, leaving)
  }
}
