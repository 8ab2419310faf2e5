import { colleague, schoolClass, teacher, virtualClass } from '../school'
import { type CloudNode, type FileRecords, FileTree } from './files/fileTree'
import type { ObjectStorage } from './files/objectStorage'
import { addTeachingMaterials } from './files/teachingMaterials'
import type { ClassRecords } from './gateway/classes'
import { type ExamRecords, samplePaper } from './gateway/exams'
import type { LoginRecords, TeachingRecords } from './gateway/state'
import type { TransferRecords } from './gateway/transferRecords'
import { firstTokens, type SessionRecords } from './sessions'

export interface TeacherRecords
  extends FileRecords, TransferRecords, ExamRecords, TeachingRecords, LoginRecords, SessionRecords, ClassRecords {}

/** Folders that every storage has, with the names that the client's breadcrumbs show. */
const rootFolders = {
  'my-document': '我的文件',
  homework: '作业',
  'temp-homework': '临时作业',
  classes: '班级空间',
  fileDistribution: '文件分发',
  exams: '考试',
}

const welcome = '欢迎使用云文件。\n这里的文件可以下发到班级，也可以在课堂上打开。\n'

export function newTeacherRecords(storage: ObjectStorage): TeacherRecords {
  const updateTime = Math.floor(Date.now() / 1000)
  const nodes = Object.entries(rootFolders).map(([dirType, name]): CloudNode => ({
    uid: `dir-${dirType}`,
    name,
    dirType,
    updateTime,
  }))
  const records = {
    nodes,
    shares: [],
    transfers: [],
    exams: [],
    papers: [samplePaper()],
    classesOf: {
      [teacher.uid]: [schoolClass.classUid],
      [colleague.uid]: [schoolClass.classUid, virtualClass.classUid],
    },
    teachings: {},
    signedInAt: {},
    tokens: firstTokens(),
  }
  const tree = new FileTree(records)
  const bytes = Buffer.from(welcome)
  const fileKey = storage.put('welcome', bytes)
  tree.addFile('dir-my-document', {
    fileCid: 'welcome',
    fileKey,
    fileName: '欢迎使用.txt',
    fileSize: String(bytes.length),
  })
  addTeachingMaterials(tree, storage, tree.add({ parent: 'dir-my-document', name: '教学素材' }).uid)
  return records
}
