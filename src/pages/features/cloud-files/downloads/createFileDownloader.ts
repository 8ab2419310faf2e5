/*
 * Starts downloads of files and folders into a folder that the teacher picks first. Both methods
 * ask through chooseDownloadDir and pass each item to startDownload, which sends folders to
 * startFolderDownload and looks up the address of a file. A single download is awaited and its
 * failure returned as the message; for several, the message comes at once and failures are shown
 * in a toast later.
 */
import { AccDownloadClient, LoggerClient } from '@pages/channels'
import { type CloudFileItem, FileItemType, getFileInfo, showFileToast } from '@pages/files'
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

/** The others go on. */
async function tellOfFailures(items: CloudFileItem[], start: (item: CloudFileItem) => Promise<unknown>) {
  // Each failure is logged and turned into undefined, so Promise.all doesn't reject and the
  // results keep the order of the items.
  const isStarted = await Promise.all(
    items.map((item) =>
      start(item).then(
        () => true,
        (error: unknown) => void LoggerClient.error('downloadFiles', item.name, error),
      ),
    ),
  )
  // With three failures, the first named "a", others has two entries and the toast reads
  // “a”等3项下载失败; with one it is “a”下载失败.
  const [first, ...others] = items.filter((_, index) => !isStarted[index])
  if (first) showFileToast({ msg: `“${first.name}”${others.length ? `等${others.length + 1}项` : ''}下载失败` })
}

/** Asks for a folder and downloads files into it. Gives what to tell the teacher. */
export function createFileDownloader() {
  return {
    async downloadFile(item: CloudFileItem) {
      try {
        // If the dialog is cancelled this stays pending, and no message is given.
        await startDownload(item, await chooseDownloadDir([item]))
        return started
      } catch (error) {
        LoggerClient.error('downloadFile', item.name, error)
        return failed
      }
    },

    async downloadFiles(items: CloudFileItem[]) {
      const folder = await chooseDownloadDir(items)
      // Not awaited: the teacher hears of the start without waiting for every lookup.
      void tellOfFailures(items, (item) => startDownload(item, folder))
      return started
    },
  }
}
