import { classWorkspaceStore } from '@pages/features/shared'
import { confirmNetworkForCloudFiles } from '@pages/features/teaching'
import { recallShareRecords, refreshStudentSharedFiles, RootDirType, showFileToast } from '@pages/files'
import { GlobalStore } from '@pages/stores/global'
import { confirmAction } from './confirmAction'

/** Has the students read their list of shared files again. `asks`: whether they may get their network back for it. */
export async function notifyUpdate(asks: boolean) {
  if (asks) await confirmNetworkForCloudFiles()
  try {
    await refreshStudentSharedFiles(GlobalStore.get().getOnlineAndBindedDevices(), RootDirType.myfile)
  } catch {
    // Their list is read again when they next open it.
  }
}

/** Asks before classes lose what they could see. */
export const confirmRecall = (recall: () => Promise<unknown>) =>
  confirmAction({ title: '确认回收已下发的资料？', content: '取消下发后，已下发至班级的资料将会被移除' }, recall)

const deleteRecords = (rows: { shareRecordUid: string }[]) =>
  confirmRecall(async () => {
    await recallShareRecords(rows.map(({ shareRecordUid }) => shareRecordUid))
    void notifyUpdate(false)
    showFileToast({ msg: '回收成功', type: 'success' })
    const workspace = classWorkspaceStore.get()
    workspace.unSelectedShareResourcesAll()
    workspace.refreshShareResources()
  })

const importFile = () => classWorkspaceStore.set({ importModalVisible: true })

const actions = { deleteRecords, importFile, notifyUpdate }

/** What can be done with the materials of a class. */
export const useShareRecordActions = () => actions
