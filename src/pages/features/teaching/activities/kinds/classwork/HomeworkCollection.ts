import dayjs from 'dayjs'
import { nanoid } from 'nanoid'
import {
  MemberStatus,
  type TeachingActivityMember,
  TeachingActivityStatus,
  TeachingActivityType,
} from '@pages/classroom'
import { toFileName } from '@shared/fileNames'
import type { ActivityTools } from '../../activityTools'
import { toDeviceRefs } from '../../memberLists'
import type { InitialActivityState, MemberChanges } from '../../teachingActivity'
import { TeachingDetailType } from '../../teachingDetails'
import { ClassActivity } from '../ClassActivity'
import { HomeworkFolder } from './HomeworkFolder'

interface HomeworkData {
  /** Where the students hand in to: a folder in the cloud or, without login, this computer on the local network. */
  dirUid: string
  homeworkUid: string
  /** Milliseconds since the epoch, as the cloud saw it. */
  collectTime?: number
  /** Without login: the local folder that takes the files. */
  dirPath?: string
  /** The cloud's record of the collection, if it has one. */
  detailUid?: string
}

const askAgainMs = 10_000

/** Students hand in files. Members who have are marked `isUp`. */
export class HomeworkCollection extends ClassActivity {
  readonly type = TeachingActivityType.homework
  private readonly data: HomeworkData
  /** None without login. */
  private readonly classUid?: string
  private stopListening?: () => void
  private folder?: HomeworkFolder

  constructor(tools: ActivityTools, initial: InitialActivityState = {}) {
    super(tools, initial)
    this.data = { dirUid: '', homeworkUid: '', ...(initial.data as object | null) }
    this.classUid = tools.store.get().inClassInfo?.classInfo.classUid
  }

  protected getData() {
    return { ...this.data }
  }

  async start(members: TeachingActivityMember[]): Promise<MemberChanges> {
    this.status = TeachingActivityStatus.ing
    const changes = this.takeMembers(members)
    this.data.dirUid = await this.findDir()
    this.checkNotEnded()
    this.data.homeworkUid = nanoid()
    await this.startOnDevices(members)
    this.checkNotEnded()
    this.startTime = Date.now()
    this.keepCollectWindow({ startTime: this.startTime })
    this.listen()

    const detail = await this.recordDetail(TeachingDetailType.homework, members)
    this.data.detailUid = detail.teachingDetailUid
    this.data.collectTime ??= detail.launchTime
    // What is handed in has the cloud's times. Its record may have been on its way for a while.
    const waitedMs = Date.now() - this.startTime
    if (this.stopListening) this.keepCollectWindow({ startTime: detail.launchTime - waitedMs })
    if (this.tools.store.get().isNoLoginMode()) this.makeLocalDir(this.startTime)
    return changes
  }

  async end() {
    const { ws, gateway } = this.tools
    this.dispose()
    const { detailUid } = this.data
    if (detailUid) {
      const path = `/quendal-gateway/room/teaching/v1/teaching/detail/${detailUid}`
      this.notWaited(gateway.post(path, null, { isBackground: true }))
    }
    await ws.call('student.classWork.endCollectClassWork', { students: toDeviceRefs(this.members) })
  }

  dispose() {
    super.dispose()
    this.stopListening?.()
    this.stopListening = undefined
    if (this.startTime) this.endCollectWindow(this.startTime)
  }

  async updateMembers(members: TeachingActivityMember[]) {
    return this.takeMembers(members)
  }

  async backActivity(members: TeachingActivityMember[]): Promise<TeachingActivityMember[]> {
    if (this.status !== TeachingActivityStatus.ing) return []
    // While the folder is looked for, nobody has been told. The start will tell them with the others.
    if (!this.data.homeworkUid) {
      this.setStatus(members, MemberStatus.ing)
      return []
    }
    this.listen()
    await this.startOnDevices(members)
    this.setStatus(members, MemberStatus.ing)
    this.markGone()
    return this.members
  }

  private startOnDevices(members: TeachingActivityMember[]) {
    const { dirUid, homeworkUid } = this.data
    const students = toDeviceRefs(members)
    return this.tools.ws.call('student.classWork.startCollectClassWork', { students, dirUid, homeworkUid })
  }

  private async findDir(): Promise<string> {
    const { isNoLoginMode, deviceLocalNodeInfo, storageUid } = this.tools.store.get()
    if (isNoLoginMode()) return String(deviceLocalNodeInfo?.peerId ?? '')
    const { dirUid } = await this.tools.getClassWorkDir({ storageUid, classUid: this.classUid ?? '' })
    return dirUid
  }

  private makeLocalDir(startTime: number) {
    const { homeworkDir } = this.tools.settings().fileStorageDirSetting ?? {}
    const { inClassInfo } = this.tools.store.get()
    if (!homeworkDir) return
    const folder = toFileName(`${inClassInfo?.groupInfo.groupName}_${dayjs(startTime).format('YYYY-MM-DD-HHmm')}`)
    const paths = this.tools.paths()
    this.data.dirPath = paths.join(homeworkDir, folder)
    paths.generateDirPath(this.data.dirPath)
  }

  /** The class's space for homework shows by it what the last collection brought in. Goes by the cloud's clock. */
  private keepCollectWindow(window: { startTime: number; endTime?: number }) {
    const { classUid } = this
    if (!classUid) return
    this.tools.store.set((draft) => {
      draft.latelyClassHomeWorkCacheMap[classUid] = window
    })
  }

  private endCollectWindow(startTime: number) {
    const begun = this.tools.store.get().latelyClassHomeWorkCacheMap[this.classUid ?? '']
    const cloudIsAheadMs = (this.data.collectTime ?? startTime) - startTime
    this.keepCollectWindow({ startTime: begun?.startTime ?? startTime, endTime: Date.now() + cloudIsAheadMs })
  }

  private listen() {
    if (this.stopListening) return
    const stops = [
      this.tools.ws.on('Message', (message) => {
        if (message?.method !== 'student.classWork.notifyGetClassWorkStatus') return
        void this.followHandIn(message.param?.studentUid)
      }),
      this.tools.ykr.onReceiveStudentNotify((message, { teachingDeviceUid }) => {
        const { dirPath } = this.data
        const isMember = this.members.some((member) => member.teachingDeviceUid === teachingDeviceUid)
        const device = this.tools.store.get().teachingDevices.find((one) => one.teachingDeviceUid === teachingDeviceUid)
        if (!dirPath || !isMember || !device) return
        this.folder ??= new HomeworkFolder(this.tools, dirPath)
        this.folder.follow(message, device)
      }),
    ]
    this.stopListening = () => {
      for (const stop of stops) stop()
    }
  }

  /** The device tells of it only once. */
  private async followHandIn(studentUid: string, isBackground = false) {
    try {
      await this.checkHandedIn(studentUid, isBackground)
    } catch (error) {
      this.tools.logger.error('[homework]', error)
      setTimeout(() => this.stopListening && void this.followHandIn(studentUid, true), askAgainMs)
    }
  }

  private async checkHandedIn(studentUid: string, isBackground: boolean) {
    const { gateway, store } = this.tools
    this.followUsers()
    if (!this.members.some(({ uid }) => uid === studentUid)) return
    const query = {
      studentUid,
      collectWorkDirUid: this.data.dirUid,
      collectWorkRootDirUid: store.get().findRootDir('homework')?.dirUid,
      collectWorkTime: this.data.collectTime,
    }
    const path = '/quendal-gateway/room/teaching/v1/student/collectwork/status'
    const isUp = await gateway.get<boolean>(path, query, { isBackground })
    const isChanged = (member: TeachingActivityMember) => member.uid === studentUid && member.isUp !== isUp
    if (!this.members.some(isChanged)) return
    this.members = this.members.map((member) => (isChanged(member) ? { ...member, isUp } : member))
    this.tellChange()
  }

  /** Devices may have found another student since they joined. */
  private followUsers() {
    const users = new Map(
      this.tools.store.get().teachingDevices.map((device) => [device.teachingDeviceUid, device.uid]),
    )
    this.members = this.members.map((member) => ({
      ...member,
      uid: users.get(member.teachingDeviceUid) || member.uid,
    }))
  }
}
