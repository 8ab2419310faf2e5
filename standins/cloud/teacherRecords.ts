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

/**
 * Six lines, from "12 × 3 =" to "17 × 8 =".
 */
const exerciseText = [3, 4, 5, 6, 7, 8].map((factor) => `${factor + 9} × ${factor} =`).join('\n')

export function newTeacherRecords(storage: ObjectStorage): TeacherRecords {
  const updateTime = Math.floor(Date.now() / 1000)
  // The key becomes part of the uid: `my-document` gives `dir-my-document`, the parent that the
  // calls below name.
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
  // The size counts bytes, not characters: a Chinese character takes three in UTF-8.
  const keep = (fileCid: string, text: string) => {
    const bytes = Buffer.from(text)
    return { fileCid, fileKey: storage.put(fileCid, bytes), fileSize: String(bytes.length) }
  }
  tree.addFile('dir-my-document', { ...keep('welcome', welcome), fileName: '欢迎使用.txt' })
  const addFolder = (name: string) => tree.add({ parent: 'dir-my-document', name }).uid
  addTeachingMaterials(tree, storage, addFolder('教学素材'))
  // Stored once, before the loop, so that all thousand entries share one stored file.
  const exercise = keep('exercise', exerciseText)
  const exercises = addFolder('口算练习')
  for (let number = 1; number <= 1000; number++) {
    tree.addFile(exercises, { ...exercise, fileName: `口算练习 第${number}份.txt` })
  }
  return records
}
