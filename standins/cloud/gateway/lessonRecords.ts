import { orderBy } from 'lodash-es'
import { randomUUID } from 'node:crypto'
import { Reply, type Routes } from '../../frame/routes'
import { homeworkFile, readPeerFile } from '../../peerFiles'
import { classes, presentStudents, students } from '../../school'
import type { FileTree } from '../files/fileTree'
import type { ObjectStorage } from '../files/objectStorage'

/** What happened in a lesson: its activities, the homework handed in, the answers given. */
export class LessonRecords {
  constructor(
    private readonly tree: FileTree,
    private readonly storage: ObjectStorage,
    private readonly changed: () => void,
  ) {}

  readonly routes: Routes = {
    'POST /room/teaching/v1/teaching/detail': () => ({ launchTime: Date.now(), teachingDetailUid: randomUUID() }),
    'POST /room/teaching/v1/teaching/detail/:detail': () => null,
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
        presentStudents.map(({ studentUid }, index) => ({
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

  /** What the student apps send. */
  readonly studentRoutes: Routes = {
    'POST /student/homework': async ({ body: { dirUid, studentUid } }) => {
      const student = students.find((one) => one.studentUid === studentUid)
      if (!student || !this.tree.find(dirUid)) return new Reply(404)
      await this.handIn(dirUid, student)
      return {}
    },
  }

  /** Each class has a folder, each student one in it. Two may have the same name. */
  private classFolder(classUid: string) {
    const name = classes.find((one) => one.classUid === classUid)?.className ?? classUid
    return this.childFolder(this.tree.root('homework').uid, name)
  }

  private childFolder(parent: string, name: string, owner: { studentUid?: string } = {}) {
    const existing = this.tree
      .children(parent)
      .find((node) => !node.file && node.name === name && node.studentUid === owner.studentUid)
    return existing ?? this.tree.add({ parent, name, ...owner })
  }

  private async handIn(classFolder: string, { studentUid, studentName }: (typeof students)[number]) {
    const { fileCid, fileName, fileSize } = await homeworkFile({ studentUid, studentName })
    const folder = this.childFolder(classFolder, studentName, { studentUid })
    const fileKey = this.storage.put(fileCid, (await readPeerFile(fileCid))!)
    this.tree.remove(this.tree.children(folder.uid).flatMap((node) => (node.name === fileName ? [node.uid] : [])))
    this.tree.addFile(folder.uid, { fileCid, fileKey, fileName, fileSize: String(fileSize) }, { studentUid })
    // A folder is as new as what came into it last.
    this.tree.change(folder.uid, {})
    this.changed()
  }
}
