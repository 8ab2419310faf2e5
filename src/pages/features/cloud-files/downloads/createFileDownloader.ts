import { AccDownloadClient, LoggerClient } from '@pages/channels'
import { type CloudFileItem, FileItemType, getFileInfo } from '@pages/files'
import { uuid } from '@shared/registry'
import { chooseDownloadDir } from './chooseDownloadDir'
import { startFolderDownload } from './startFolderDownload'

const started = { msg: '下载中，请在右上角【传输记录】中查看' }
const failed = { msg: '下载失败' }

async function startDownload(item: CloudFileItem, folder: string) {
  if (item.type === FileItemType.folder) return startFolderDownload(item, folder)
  const { fileUrl } = await getFileInfo(item.uid)
  await AccDownloadClient.downloadFile({
    taskUid: uuid(),
    transferUid: uuid(),
    fileCid: item.fileInfoResp?.fileCid ?? '',
    filePath: [folder],
    totalSize: item.fileSize,
    name: item.name,
    fileUrl,
    uid: item.uid,
  })
}

/** Asks for a folder and downloads files into it. Gives what to tell the teacher. */
export function createFileDownloader() {
  return {
    async downloadFile(item: CloudFileItem) {
      try {
        await startDownload(item, await chooseDownloadDir([item]))
        return started
      } catch (error) {
        LoggerClient.error('downloadFile', item.name, error)
        return failed
      }
    },

    async downloadFiles(items: CloudFileItem[]) {
      const folder = await chooseDownloadDir(items)
      for (const item of items) {
        startDownload(item, folder).catch((error: unknown) => LoggerClient.error('downloadFiles', item.name, error))
      }
      return started
    },
  }
}
