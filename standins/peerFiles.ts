import { drawPicture } from './classroom/studentScreens'
import { students } from './school'

/**
 * Files that student devices offer to the teacher's computer: a picture of their screen, a piece of homework. The
 * classroom service names them, the storage driver fetches them, so both make the same bytes from the same id.
 */
const kinds = {
  /** The owner is the student's seat. */
  snapshot: { extension: 'png', make: (owner: string) => drawPicture(Number(owner)) },
  /** The owner is the student, also of the next. */
  drawing: { extension: 'png', make: (owner: string) => drawPicture(seatOf(owner)) },
  homework: { extension: 'txt', make: async (owner: string) => Buffer.from(homeworkOf(owner)) },
}

const seatOf = (studentUid: string) => students.findIndex((student) => student.studentUid === studentUid)

function homeworkOf(studentUid: string) {
  const seat = seatOf(studentUid)
  const { studentName, studentCode } = students[seat]
  const sums = [3, 4, 5].map((factor) => `${seat + 12} × ${factor} = ${(seat + 12) * factor}`)
  return ['课堂作业', `${studentName}　${studentCode}`, '', ...sums, ''].join('\n')
}

/** Without a name the file is called like its owner. */
export async function peerFile(kind: keyof typeof kinds, owner: string, name = owner) {
  const { extension, make } = kinds[kind]
  return {
    fileCid: `peer.${kind}.${owner}`,
    fileName: `${name}.${extension}`,
    fileSize: (await make(owner)).length,
  }
}

/** Some students have written, the others have drawn. */
export const homeworkFile = ({ studentUid, studentName }: { studentUid: string; studentName: string }) =>
  peerFile(seatOf(studentUid) % 3 === 0 ? 'homework' : 'drawing', studentUid, studentName)

export async function readPeerFile(cid: string): Promise<Buffer | undefined> {
  const [prefix, kind, owner] = cid.split('.')
  return prefix === 'peer' && Object.hasOwn(kinds, kind) ? kinds[kind as keyof typeof kinds].make(owner) : undefined
}
