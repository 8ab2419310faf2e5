import {
  type CloudFileItem,
  cloudFilesStore,
  deleteFilesAndDirs,
  isShared,
  moveFilesAndDirs,
  postVxShare,
  recallShares,
  showFileToast,
  splitByType,
} from '@pages/files'
import { GlobalStore } from '@pages/stores/global'
import { confirmAction, confirmRecall } from '../views'
import { notifyUpdate } from './notifyUpdate'

const files = cloudFilesStore.get()

/** Without a question or a message. */
async function coreDeletFileAndDir(items: CloudFileItem[]) {
  await deleteFilesAndDirs(splitByType(items))
  if (items.some(isShared)) void notifyUpdate()
}

export const deleteFileAndDir = (items: CloudFileItem[]) =>
  confirmAction(
    { title: '是否删除所选项目？', content: '若曾下发过该文件，将会同步删除下发对象的对应文件' },
    async () => {
      await coreDeletFileAndDir(items)
      showFileToast({ msg: '删除成功', type: 'success' })
      files.refreshResources()
      files.unSelectedResourcesAll()
    },
  )

/** No class sees the items any more. */
export const cancelShareFile = (items: CloudFileItem[]) =>
  confirmRecall(async () => {
    await recallShares(splitByType(items))
    showFileToast({ msg: '回收成功', type: 'success' })
    void notifyUpdate()
    files.refreshCurrentTabResources()
    files.unSelectedCurrentTabVxResourcesAll()
  })

export async function moveFile(items: CloudFileItem[], newDirUid: string) {
  try {
    await moveFilesAndDirs({ ...splitByType(items), newDirUid })
  } catch (error) {
    return void showFileToast({ msg: (error as { message?: string } | undefined)?.message || '移动失败' })
  }
  files.refreshResources()
  files.unSelectedResourcesAll()
  showFileToast({ msg: '移动成功', type: 'success' })
}

/** Opens the dialog that moves the items, else those that are selected. */
export const showMoveModel = (items?: CloudFileItem[]) =>
  cloudFilesStore.set({ moveModalVisible: true, ...(items && { selectedResources: items }) })

/** Opens the dialog that shares the items, else those that are selected. */
export function shareFile(items?: CloudFileItem[]) {
  const selection = files.currentTab === 'vxFiles' ? 'vxSelectedResources' : 'selectedResources'
  cloudFilesStore.set({ shareModalVisible: true, ...(items && { [selection]: items }) })
}

/** Puts courseware into the own files and lets the classes see it. */
export const selectVxNeedUploadFiles = (items: CloudFileItem[], classUids: string[]) =>
  postVxShare({
    dirUid: files.breadcrumbs[0].key,
    storageUid: GlobalStore.get().storageUid,
    vxFileItems: items.map(({ name, fileSize, fileInfoResp, uid }) => ({
      vxFileName: name,
      vxFileSize: String(fileSize),
      version: fileInfoResp?.version,
      vxFileUid: uid,
    })),
    classUids,
  })
