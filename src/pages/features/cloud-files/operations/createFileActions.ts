/*
 * Builds the actions on cloud files from the tools it is given, so that requests, dialogs and
 * messages all come from outside. Most actions follow one path: ask if needed, send the request,
 * then show a toast, reload the list and clear the selection. The move and share actions that open
 * dialogs only set flags and the selection in cloudFilesStore. The name editing actions are merged
 * into the same object.
 */
import { uuid } from '@shared/registry'
import { type CloudFileItem, cloudFilesStore, FileItemType, isShared, splitByType } from '../model'
import type { FileTools } from './fileTools'
import { createNameEditing } from './nameEditing'

/** What the teacher can do with the items of the own files. */
export function createFileActions(tools: FileTools) {
  const { store, requests, accDownload, logger, downloader, chooseDownloadDir, notifyUpdate, showFileToast } = tools
  const files = cloudFilesStore.get()

  async function coreDeletFileAndDir(items: CloudFileItem[]) {
    // One request takes files and folders together, as separate lists of uids.
    await requests.deleteFilesAndDirs(splitByType(items))
    // Students are told only if one of the items was shared, and the deletion doesn't wait for
    // them.
    if (items.some(isShared)) void notifyUpdate(false)
  }

  const deleteFileAndDir = (items: CloudFileItem[]) =>
    tools.confirmAction(
      { title: '是否删除所选项目？', content: '若曾下发过该文件，将会同步删除下发对象的对应文件' },
      async () => {
        // If this rejects, the lines below are skipped: no success is shown, and the selection
        // stays for another try.
        await coreDeletFileAndDir(items)
        showFileToast({ msg: '删除成功', type: 'success' })
        files.refreshResources()
        files.unSelectedResourcesAll()
      },
    )

  const cancelShareFile = (items: CloudFileItem[]) =>
    tools.confirmRecall(async () => {
      // The recall has to succeed before students are told to read their list again, else they
      // would still find the items.
      await requests.recallShares(splitByType(items))
      showFileToast({ msg: '回收成功', type: 'success' })
      void notifyUpdate(false)
      files.refreshCurrentTabResources()
      files.unSelectedCurrentTabVxResourcesAll()
    })

  async function moveFile(items: CloudFileItem[], newDirUid: string) {
    try {
      await requests.moveFilesAndDirs({ ...splitByType(items), newDirUid })
    } catch (error) {
      // Shows the message of the error, or a general one if it is missing or empty. Returning here
      // keeps the list and the selection.
      return void showFileToast({ msg: (error as { message?: string } | undefined)?.message || '移动失败' })
    }
    files.refreshResources()
    files.unSelectedResourcesAll()
    showFileToast({ msg: '移动成功', type: 'success' })
  }

  // Without items the key is left out of the update, so the present selection stays.
  const showMoveModel = (items?: CloudFileItem[]) =>
    cloudFilesStore.set({ moveModalVisible: true, ...(items && { selectedResources: items }) })

  function shareFile(items?: CloudFileItem[]) {
    // The vxFiles tab has a selection of its own, so given items must go into the one that belongs
    // to the current tab.
    const selection = files.currentTab === 'vxFiles' ? 'vxSelectedResources' : 'selectedResources'
    cloudFilesStore.set({ shareModalVisible: true, ...(items && { [selection]: items }) })
  }

  /** Puts courseware into the own files and lets the classes see it. */
  const selectVxNeedUploadFiles = (items: CloudFileItem[], classUids: string[]) =>
    requests.postVxShare({
      dirUid: files.breadcrumbs[0].key,
      storageUid: store.get().storageUid,
      vxFileItems: items.map(({ name, fileSize, fileInfoResp, uid }) => ({
        vxFileName: name,
        vxFileSize: String(fileSize),
        version: fileInfoResp?.version,
        vxFileUid: uid,
      })),
      classUids,
    })

  async function downloadFolder(folder: CloudFileItem) {
    // Outside the try, as nothing has been started yet; a cancelled dialog leaves the function
    // waiting here.
    const chosen = await chooseDownloadDir([folder])
    try {
      // Each file brings its path from the root, which is cut at the downloaded folder. With uids
      // r, a, b, names Root, A, B, the folder a and the choice /d, indexOf gives 1 and realPath
      // becomes /d, A, B.
      const found = await requests.getDirAllFiles(folder.uid)
      if (found.length === 0) return void showFileToast({ msg: '该文件夹下没有任何文件，无法下载' })
      await accDownload.downloadDir({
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
      logger.error('downloadFolder', folder.name, error)
      showFileToast({ msg: '下载失败' })
    }
  }

  // downloadFolder shows its own messages, while the downloader returns one that is shown here.
  const download = async (item: CloudFileItem) =>
    item.type === FileItemType.folder ? downloadFolder(item) : showFileToast(await downloader.downloadFile(item))

  const downloadFiles = async (items: CloudFileItem[]) => showFileToast(await downloader.downloadFiles(items))

  /** The way to the folder that holds the item. */
  async function findWay(uid: string, isFolder: boolean) {
    const { dirUidPath, dirPath } = await (isFolder ? requests.getDirInfo(uid) : requests.getFileInfo(uid))
    // The path of a folder ends with the folder itself, which -1 cuts off: r, a, b becomes r, a.
    // For a file, undefined keeps the whole path, as its last entry is the folder that holds it.
    const depth = isFolder ? -1 : undefined
    return dirUidPath.slice(0, depth).map((key, index) => ({ key, label: dirPath[index] }))
  }

  return {
    ...createNameEditing(tools),
    cancelShareFile,
    coreDeletFileAndDir,
    deleteFileAndDir,
    download,
    downloadFiles,
    findWay,
    moveFile,
    selectVxNeedUploadFiles,
    shareFile,
    showMoveModel,
  }
}
