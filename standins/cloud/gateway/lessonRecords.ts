import { orderBy } from 'lodash-es'
import { randomUUID } from 'node:crypto'
import type { Routes } from '../../frame/routes'
import { homeworkFile, readPeerFile } from '../../peerFiles'
import { homeworkHandInMs, rooms, schoolClass, students } from '../../school'
import type { FileTree } from '../files/fileTree'
import type { ObjectStorage } from '../files/objectStorage'

const homeworkCollection = 4

/** The cloud has a piece of homework before the student's device tells the teacher about it. */
const cloudLeadMs = 1000

/** What happened in a lesson: its activities, the homework handed in, the answers given. */
export class LessonRecords {
  private readonly timers = new Set<NodeJS.Timeout>()

  constructor(
    private readonly tree: FileTree,
    private readonly storage: ObjectStorage,
    private readonly changed: () => void,
  ) {}

  close() {
    for (const timer of this.timers) clearTimeout(timer)
  }

  readonly routes: Routes = {
    'POST /room/teaching/v1/teaching/detail': ({ body: { detailType, content } }) => {
      if (detailType === homeworkCollection) this.collectHomework(JSON.parse(content).objectDeviceId)
      return { launchTime: Date.now(), teachingDetailUid: randomUUID() }
    },
    'POST /room/teaching/v1/teaching/detail/:detail': () => this.close(),
    'GET /room/teaching/v1/class/work/dir': ({ query }) => ({ dirUid: this.classFolder(query.classUid).uid }),
    'GET /room/teaching/v1/student/collectwork/status': ({ query }) =>
      this.tree
        .below(query.collectWorkDirUid)
        .some(
          ({ file, studentUid, updateTime }) =>
            file && studentUid === query.studentUid && updateTime >= Math.floor(Number(query.collectWorkTime) / 1000),
        ),

    'GET /teaching/vx/class/activity/v1/info': ({ query }) => ({ ...query, uid: randomUUID() }),
    // The client ranks by the order of the reply.
    'GET /teaching/vx/class/activity/v1/result': () =>
      orderBy(
        students.map(({ studentUid }, index) => ({
          questDataType: 1,
          answerResVOStr: '{}',
          answerUserId: studentUid,
          innerCorrectRate: 1 - (index % 5) / 5,
          // They are done within the five seconds after which the class hears of it.
          answerDurationMS: 1800 + index * 250,
        })),
        ['innerCorrectRate', 'answerDurationMS'],
        ['desc', 'asc'],
      ),
  }

  /** Each class has a folder, each student one in it. */
  private classFolder(classUid: string) {
    const root = this.tree.root('homework')
    const name = classUid === schoolClass.classUid ? schoolClass.className : classUid
    return this.childFolder(root.uid, name)
  }

  private childFolder(parent: string, name: string, more: object = {}) {
    const existing = this.tree.children(parent).find((node) => !node.file && node.name === name)
    return existing ?? this.tree.add({ parent, name, ...more })
  }

  private collectHomework(deviceUids: string[]) {
    for (const { deviceUid, student } of rooms.flatMap(({ studentDevices }) => studentDevices)) {
      if (student === undefined || !deviceUids.includes(deviceUid)) continue
      const timer = setTimeout(() => void this.handIn(student), homeworkHandInMs(student) - cloudLeadMs)
      this.timers.add(timer)
    }
  }

  private async handIn(student: number) {
    const { studentUid, studentName } = students[student]
    const { fileCid, fileName, fileSize } = await homeworkFile({ studentUid, studentName })
    const folder = this.childFolder(this.classFolder(schoolClass.classUid).uid, studentName, { studentUid })
    const fileKey = this.storage.put(fileCid, (await readPeerFile(fileCid))!)
    this.tree.remove(this.tree.children(folder.uid).flatMap((node) => (node.name === fileName ? [node.uid] : [])))
    this.tree.addFile(folder.uid, { fileCid, fileKey, fileName, fileSize: String(fileSize) }, { studentUid })
    // A folder is as new as what came into it last.
    this.tree.change(folder.uid, {})
    this.changed()
  }
}
