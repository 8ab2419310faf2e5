import type { UploadState } from '@pages/features/cloud-files'
import { parseExtraState, RootDirType } from '@pages/files'
import type { FileTree } from '@shared/exposed'
import type { TransferRecord, TransferRecordFile } from '@shared/transfer-record'

interface NestedFileItem {
  /** Absent for a file that has not been uploaded. */
  fileCid?: string
  fileKey?: string
  fileName: string
  /** Bytes, in decimal. */
  fileSize: string
  fileType: 0
}

interface NestedDirItem {
  dirName: string
  fileItems: NestedFileItem[]
  dirNestedItems: NestedDirItem[]
}

/** Uploaded files that enter a folder of the cloud, with the folders that they lie in. */
interface NestedUploadRequest extends Omit<NestedDirItem, 'dirName'> {
  parentDirUid: string
  storageUid: string
  /** The class that sees them at once. */
  classUid?: string
}

interface FolderState {
  storageUid: string
  dirInfo?: FileTree
  extra?: UploadState
}

const folderStateOf = (record: TransferRecord) => parseExtraState<FolderState>(record)

/** The local folder as it was when its upload began. */
export const folderTreeOf = (record: TransferRecord) => (record.dir ? folderStateOf(record)?.dirInfo : undefined)

const stateOf = (record: TransferRecord) =>
  record.dir ? folderStateOf(record)?.extra : parseExtraState<UploadState>(record)

/** The class that an upload of the group "classes" is for. */
export const classUidOf = (record: TransferRecord) =>
  record.groupId === RootDirType.classes ? stateOf(record)?.classUid : undefined

/** The items whose place it takes, as the teacher has agreed. */
export const replacedUidsOf = (record: TransferRecord) => stateOf(record)?.replacedUids ?? []

/** For finished uploads into the same folder and for the same class. */
export function buildNestedUploadRequest(records: TransferRecord[]): NestedUploadRequest {
  const [first] = records
  return {
    fileItems: records.filter(({ dir }) => !dir).map(toFileItem),
    dirNestedItems: records.flatMap((record) => {
      const tree = folderTreeOf(record)
      return tree ? collectNestedFileItems(tree, new Map(record.files.map((file) => [file.transferUid, file]))) : []
    }),
    parentDirUid: first.parentUid ?? '',
    storageUid: (first.dir ? folderStateOf(first)?.storageUid : first.storageUid) ?? '',
    classUid: classUidOf(first),
  }
}

const toFileItem = ({ name, totalSize, files: [file] }: TransferRecord): NestedFileItem => ({
  fileCid: file.fileCid,
  fileKey: file.fileKey,
  fileName: name,
  fileSize: String(totalSize),
  fileType: 0,
})

function collectNestedFileItems(folder: FileTree, uploaded: Map<string, TransferRecordFile>): NestedDirItem {
  const children = folder.children ?? []
  return {
    dirName: folder.fileName,
    fileItems: children
      .filter(({ isDir }) => !isDir)
      .map(({ fileUid, fileName, fileSize }) => ({
        fileCid: uploaded.get(fileUid)?.fileCid,
        fileKey: uploaded.get(fileUid)?.fileKey,
        fileName,
        fileSize: String(fileSize),
        fileType: 0,
      })),
    dirNestedItems: children.filter(({ isDir }) => isDir).map((child) => collectNestedFileItems(child, uploaded)),
  }
}
