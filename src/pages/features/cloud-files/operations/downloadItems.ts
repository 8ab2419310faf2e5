import { AccDownloadClient, LoggerClient } from '@pages/channels'
import { uuid } from '@shared/registry'
import { chooseDownloadDir, createFileDownloader } from '../downloads'
import { type CloudFileItem, FileItemType, getDirAllFiles, showFileToast } from '../model'

const downloader = createFileDownloader()

export const download = async (item: CloudFileItem) =>
  item.type === FileItemType.folder ? downloadFolder(item) : showFileToast(await downloader.downloadFile(item))

export const downloadFiles = async (items: CloudFileItem[]) => showFileToast(await downloader.downloadFiles(items))

async function downloadFolder(folder: CloudFileItem) {
  const chosen = await chooseDownloadDir([folder])
  try {
    const found = await getDirAllFiles(folder.uid)
    if (found.length === 0) return void showFileToast({ msg: '该文件夹下没有任何文件，无法下载' })
    await AccDownloadClient.downloadDir({
      taskUid: uuid(),
      name: folder.name,
      uid: folder.uid,
      dirPath: [chosen, folder.name],
      files: found.map(({ fileCid, fileUrl, fileName, fileSize, dirUidPath, dirPath }) => ({
        fileCid,
        fileUrl,
        fileName,
        // The folders above the downloaded one stay away.
        realPath: [chosen, ...dirPath.slice(dirUidPath.indexOf(folder.uid))],
        totalSize: Number(fileSize),
        transferId: uuid(),
      })),
    })
    showFileToast({ msg: '下载中，请在右上角【传输记录】查看' })
  } catch (error) {
    LoggerClient.error('downloadFolder', folder.name, error)
    showFileToast({ msg: '下载失败' })
  }
}
