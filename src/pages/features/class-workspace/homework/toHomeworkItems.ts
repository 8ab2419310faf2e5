import {
  type CloudFileItem,
  type CloudFileRecord,
  type HomeworkItem,
  RootDirType,
  toCloudFileItems,
} from '@pages/files'

/** The storage's folder for homework, in it one for each class, in that one for each student. */
const studentLevel = 3

/** The folder of what was handed in without a collection. */
export const isStagingFolder = ({ dirInfoResp }: CloudFileRecord) => dirInfoResp?.dirType === RootDirType.Staging

/** Leaves out what belongs to no student. What was handed in without a collection comes first. */
export function toHomeworkItems(records: CloudFileRecord[]): HomeworkItem[] {
  const items = toCloudFileItems(records)
    .map(toHomeworkItem)
    .filter(({ dirPath }) => dirPath.length >= studentLevel)
  const staging = items.find(isStagingFolder)
  return staging ? [staging, ...items.filter((item) => item !== staging)] : items
}

function toHomeworkItem(item: CloudFileItem): HomeworkItem {
  const { fileInfoResp: file, dirInfoResp: folder } = item
  if (file) return { ...item, dirPath: file.dirPath, shareStudentUids: file.shareStudentUids }
  const dirPath = folder?.dirPath ?? []
  return {
    ...item,
    dirPath,
    parentDirName: dirPath.length > studentLevel ? dirPath.at(-2)! : '',
    fileSize: Number(folder?.fileSize) || 0,
    shareStudentUids: folder?.shareStudentUids,
  }
}
