import {
  MemberStatus,
  type TeachingActivityMember,
  TeachingActivityStatus,
  TeachingActivityType,
} from '@pages/classroom'
import type { ActivityTools } from '../../activityTools'
import { succeededMembers, toDeviceRefs, toUids } from '../../memberLists'
import type { InitialActivityState, MemberChanges } from '../../teachingActivity'
import { TeachingDetailType } from '../../teachingDetails'
import { ClassActivity } from '../ClassActivity'

const loadLimitMs = 30_000
const logTag = 'LessonActivity'

/** Names the slide of a courseware. */
export interface LessonActivityData {
  cwId: string
  /** Nothing stands for the newest. */
  version: string | number | null
  slideIndex: number
  slideId: string
  activityType: string
}

/** An interactive slide of a courseware, played on the students' devices. */
export class LessonActivity extends ClassActivity {
  readonly type = TeachingActivityType.lesson_activity
  /** `uid`: under it the cloud keeps the students' answers. */
  private data: Partial<LessonActivityData> & { uid?: string }
  private stopWaiting?: () => void

  constructor(tools: ActivityTools, initial: InitialActivityState = {}) {
    super(tools, initial)
    this.data = initial.data ?? {}
  }

  protected getData() {
    return this.data
  }

  async start(members: TeachingActivityMember[]): Promise<MemberChanges | undefined> {
    const { gateway, ws, store } = this.tools
    this.status = TeachingActivityStatus.ing
    const changes = this.takeMembers(members)
    const lesson = await gateway.get<{ uid: string }>('/quendal-gateway/teaching/vx/class/activity/v1/info', {
      ...this.data,
      teachingActivityUid: store.get().inClassInfo?.teachingUid,
    })
    this.checkNotEnded()
    this.data = { ...this.data, uid: lesson.uid }
    const loading = this.followLoading()
    const reply = await ws.call('teacher.classActivity.start', { students: toDeviceRefs(members), ...lesson })
    this.checkNotEnded()
    loading.playWhenLoaded(succeededMembers(members, reply))
    await this.recordDetail(TeachingDetailType.lesson_activity, members)
    this.startTime = Date.now()
    return changes
  }

  async end() {
    this.dispose()
    await this.tools.ws.call('teacher.classActivity.end', { students: toDeviceRefs(this.members) })
  }

  dispose() {
    super.dispose()
    this.stopWaiting?.()
  }

  async updateMembers(members: TeachingActivityMember[]) {
    return this.takeMembers(members)
  }

  async backActivity(members: TeachingActivityMember[]): Promise<TeachingActivityMember[]> {
    if (this.status !== TeachingActivityStatus.ing) return []
    this.setStatus(members, MemberStatus.ing)
    return this.members
  }

  /** Listens from now on: quick devices have loaded the lesson before slow ones have answered the call to it. */
  private followLoading() {
    const { ykr, logger } = this.tools
    const loaded = new Set<string>()
    let expected: string[] = []
    let limit: ReturnType<typeof setTimeout> | undefined
    const play = () =>
      this.notWaited(ykr.forwardToStudent('student.classActivity.notifyPlay', toUids(this.members), null))
    function playIfLoaded() {
      if (expected.length === 0 || !expected.every((uid) => loaded.has(uid))) return
      logger.info(logTag, 'finish load', expected.length)
      clearTimeout(limit)
      loaded.clear()
      play()
    }
    const stopListening = ykr.onReceiveStudentNotify(({ method }, { teachingDeviceUid }) => {
      if (method !== 'student.classActivity.finishLoaded') return
      loaded.add(teachingDeviceUid)
      playIfLoaded()
    })
    this.stopWaiting = () => {
      clearTimeout(limit)
      stopListening()
    }
    return {
      /** All students begin at once; nobody waits for a slow device for ever. */
      playWhenLoaded(members: TeachingActivityMember[]) {
        expected = toUids(members)
        limit = setTimeout(() => {
          logger.info(logTag, 'timeout finish load')
          play()
        }, loadLimitMs)
        playIfLoaded()
      },
    }
  }
}
