/*
 * Downloads the items that the teacher picks and shows how it went in a toast. Files and
 * selections of several items go through the shared downloader, which returns the message to show;
 * a single folder is handled here, so that an empty one gets its own message.
 */
import { LoggerClient } from '@pages/channels'
import { type CloudFileItem, FileItemType, showFileToast } from '@pages/files'
import { chooseDownloadDir, createFileDownloader, startFolderDownload } from '../downloads'

const downloader = createFileDownloader()

export const download = async (item: CloudFileItem) =>
  item.type === FileItemType.folder ? downloadFolder(item) : showFileToast(await downloader.downloadFile(item))

export const downloadFiles = async (items: CloudFileItem[]) => showFileToast(await downloader.downloadFiles(items))

async function downloadFolder(folder: CloudFileItem) {
  const chosen = await chooseDownloadDir([folder])
  try {
    const isStarted = await startFolderDownload(folder, chosen)
    // False means an empty folder, which is no failure and isn't logged.
    if (!isStarted) return void showFileToast({ msg: '该文件夹下没有任何文件，无法下载' })
    showFileToast({ msg: '下载中，请在右上角【传输记录】查看' })
  } catch (error) {
    LoggerClient.error('downloadFolder', folder.name, error)
    showFileToast({ msg: '下载失败' })
  }
}
