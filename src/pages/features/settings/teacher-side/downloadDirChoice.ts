import { studentDirChoices, StudentDirType, type StudentDownloadDir } from '@pages/stores/settings'

const isCustom = (dir: StudentDownloadDir | undefined) => dir?.dirType === StudentDirType.custom

/** A folder of the teacher's own, typed or picked. */
export const customDir = (path: string): StudentDownloadDir => ({
  dirUid: path,
  dirPath: path,
  dirType: StudentDirType.custom,
})

/** What the teacher reads. Students who were never told otherwise use their desktop. */
export function nameOfDir(dir: StudentDownloadDir | undefined): string {
  if (!dir) return studentDirChoices()[0].dirName
  return studentDirChoices().find(({ dirUid }) => dirUid === dir.dirUid)?.dirName ?? dir.dirPath ?? ''
}

export function isNewDir(stored: StudentDownloadDir | undefined, edited: StudentDownloadDir): boolean {
  if (isCustom(edited) && !edited.dirPath) return false
  if (isCustom(stored) && isCustom(edited)) return stored?.dirPath !== edited.dirPath
  return stored?.dirUid !== edited.dirUid
}
