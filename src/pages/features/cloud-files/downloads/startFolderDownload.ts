import { AccDownloadClient } from '@pages/channels'
import { type CloudFileItem, getDirAllFiles } from '@pages/files'
import { uuid } from '@shared/registry'

/** Rebuilds the folder in the chosen one. False: there is nothing in it to download. */
export async function startFolderDownload({ name, uid }: CloudFileItem, chosen: string): Promise<boolean> {
  const found = await getDirAllFiles(uid)
  if (found.length === 0) return false
  await AccDownloadClient.downloadDir({
    taskUid: uuid(),
    name,
    uid,
    dirPath: [chosen, name],
    files: found.map(({ fileCid, fileUrl, fileName, fileSize, dirUidPath, dirPath }) => ({
      fileCid,
      fileUrl,
      fileName,
      // The folders above the downloaded one stay away.
      realPath: [chosen, ...dirPath.slice(dirUidPath.indexOf(uid))],
      totalSize: Number(fileSize),
      transferId: uuid(),
    })),
  })
  return true
}
