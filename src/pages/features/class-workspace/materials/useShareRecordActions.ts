import { confirmRecall, notifyUpdate } from '@pages/features/cloud-files'
import { classWorkspaceStore, recallShareRecords, showFileToast } from '@pages/files'

const deleteRecords = (rows: { shareRecordUid: string }[]) =>
  confirmRecall(async () => {
    await recallShareRecords(rows.map(({ shareRecordUid }) => shareRecordUid))
    void notifyUpdate()
    showFileToast({ msg: '回收成功', type: 'success' })
    const workspace = classWorkspaceStore.get()
    workspace.unSelectedShareResourcesAll()
    workspace.refreshShareResources()
  })

const importFile = () => classWorkspaceStore.set({ importModalVisible: true })

const actions = { deleteRecords, importFile }

/** What can be done with the materials of a class. */
export const useShareRecordActions = () => actions
