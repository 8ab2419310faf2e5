import { FileKind } from '@pages/ui-kit'
import { getExt } from './fileNames'
import { CloudFileType, FileItemType } from './fileTypes'

export interface CloudFileInfo {
  fileUid: string
  /** Content id, by which the storage driver finds the bytes. */
  fileCid: string
  fileName: string
  fileType?: CloudFileType | number
  /** Bytes, usually as decimal text. */
  fileSize?: string | number
  fileUrl?: string
  /** Names of the folders from the root down to the file's own. */
  dirPath: string[]
  shareClassUids?: string[]
  shareStudentUids?: string[]
  /** Of courseware. */
  version?: string
  /** Of courseware: JSON that names what to open, with `vxFileUid` and `version`. */
  extraContent?: string
  /** Of courseware: its preview page. */
  fileOpenUrl?: string
}

export interface CloudDirInfo {
  dirUid: string
  dirName: string
  /** `RootDirType` of root folders. */
  dirType?: string
  parentDirName?: string
  /** Names, and uids, of the folders from the root down to this one. */
  dirPath?: string[]
  dirUidPath?: string[]
  fileSize?: string | number
  shareClassUids?: string[]
  shareStudentUids?: string[]
}

/** A file or a folder as the cloud lists it. */
export interface CloudFileRecord {
  type: FileItemType
  /** Seconds since the epoch. */
  updateTime?: number
  fileInfoResp?: CloudFileInfo
  dirInfoResp?: CloudDirInfo
}

/** A row of the file tables. */
export interface CloudFileItem extends CloudFileRecord {
  uid: string
  name: string
  ext?: string
  /** Bytes; 0 for folders. */
  fileSize: number
  parentDirName: string
  shareClassUids?: string[]
  /** Milliseconds since the epoch, or 0. */
  updateTime: number
  /** The name is being typed. */
  edit?: boolean
  /** A new folder that the cloud doesn't have yet. */
  isAdd?: boolean
}

/** Whatever else the records tell stays with the items. */
export const toCloudFileItems = <Record extends CloudFileRecord>(records: Record[]): (Record & CloudFileItem)[] =>
  records.map((record) => ({ ...record, ...describeRecord(record) }))

function describeRecord(record: CloudFileRecord): Omit<CloudFileItem, 'type'> {
  const { fileInfoResp: file, dirInfoResp: folder } = record
  const updateTime = (record.updateTime ?? 0) * 1000
  if (record.type === FileItemType.file && file) {
    return {
      uid: file.fileUid,
      name: file.fileName,
      ext: file.fileType === CloudFileType.vxCloud ? FileKind.vxCloud : getExt(file.fileName),
      fileSize: Number(file.fileSize ?? 0),
      parentDirName: file.dirPath?.at(-1) ?? '',
      shareClassUids: file.shareClassUids,
      updateTime,
    }
  }
  return {
    uid: folder?.dirUid ?? '',
    name: folder?.dirName ?? '',
    ext: FileKind.folder,
    fileSize: 0,
    parentDirName: folder?.parentDirName ?? '',
    shareClassUids: folder?.shareClassUids,
    updateTime,
  }
}

/** Some class or student can see it. */
export const isShared = ({ fileInfoResp, dirInfoResp }: CloudFileRecord) =>
  [fileInfoResp, dirInfoResp].some((info) => info?.shareClassUids?.length || info?.shareStudentUids?.length)

/** The cloud takes files and folders apart. */
export function splitByType(items: CloudFileItem[]) {
  const uidsOf = (type: FileItemType) => items.filter((item) => item.type === type).map(({ uid }) => uid)
  return { fileUids: uidsOf(FileItemType.file), dirUids: uidsOf(FileItemType.folder) }
}
