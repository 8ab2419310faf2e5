import { FileItemType, RootDirType, ShareKind } from '@pages/files'
import { uuid } from '@shared/registry'
import type { TransferRecord } from '@shared/transfer-record'
import { distributedFolders } from './distributionStore'

const { distribution: origin } = ShareKind

interface SentFile {
  fileCid: string
  fileName: string
  totalSize: number
}

const fileInfo = (uid: string, { fileCid, fileName, totalSize }: SentFile, dirPath: string[]) => ({
  fileUid: uid,
  fileCid,
  fileSize: String(totalSize),
  fileUrl: '',
  fileName,
  dirPath,
})

/** What students are told of an item that they can fetch. */
export function toDistributionResource(record: TransferRecord) {
  const updateTime = Date.now() / 1000
  return record.dir ? { ...folderResource(record), updateTime } : { ...fileResource(record), updateTime }
}

function fileResource({ name, totalSize, files }: TransferRecord) {
  const uid = uuid()
  const file = { fileCid: files[0].fileCid, fileName: name, totalSize }
  return { type: FileItemType.file, origin, uid, name, fileInfoResp: fileInfo(uid, file, []) }
}

function folderResource({ taskUid, recordUid, name, totalSize, files }: TransferRecord) {
  const folder = distributedFolders.get(taskUid)
  const shownName = folder?.name ?? name
  const { getDirArray } = window.pathHelper
  const depth = folder ? getDirArray(folder.path).length + 1 : Infinity
  return {
    type: FileItemType.folder,
    origin,
    uid: recordUid,
    name: shownName,
    dirInfoResp: {
      dirCount: files.length,
      dirName: shownName,
      fileSize: String(totalSize),
      dirPath: [],
      dirUidPath: [],
      dirUid: recordUid,
      dirType: RootDirType.fileDistribution,
    },
    children: files.map((file) => {
      const uid = uuid()
      const dirPath = [shownName, ...getDirArray(file.filePath).slice(depth)]
      return { type: FileItemType.file, origin, uid, name, fileInfoResp: fileInfo(uid, file, dirPath) }
    }),
  }
}
