import { useState } from 'react'
import { DialogButtons, notifyUpdate } from '@pages/features/cloud-files'
import { useIsOpen } from '@pages/features/shared'
import {
  classWorkspaceStore,
  type CloudFileItem,
  postShareRecord,
  RootDirType,
  showFileToast,
  splitByType,
} from '@pages/files'
import { GlobalStore } from '@pages/stores/global'
import { Modal } from '@pages/ui-kit'
import { getWorkspaceClass } from '../../workspaceClass'
import styles from './ImportFromMyFilesModal.module.css'
import { MyFilesPicker } from './MyFilesPicker'

const close = () => classWorkspaceStore.set({ importModalVisible: false })

/** Shares some of the teacher's own files with the class. */
export function ImportFromMyFilesModal() {
  const [selected, setSelected] = useState<CloudFileItem[]>([])
  const isOpen = useIsOpen()

  async function importSelected() {
    try {
      await shareWithClass(selected)
    } catch {
      return // The client has told the teacher; the choice stays.
    }
    if (isOpen()) close()
    classWorkspaceStore.get().refreshShareResources()
    void notifyUpdate()
    showFileToast({ msg: '导入成功', type: 'success' })
  }

  return (
    <Modal open title={`导入到${getWorkspaceClass()?.className ?? ''}`} width={548} closable={false}>
      <DialogButtons okText="确 定" disabled={selected.length === 0} onOk={importSelected} onCancel={close}>
        <p className={styles.hint}>仅读取“我的文件”内文件，按时间先后显示</p>
        <MyFilesPicker onChange={setSelected} />
      </DialogButtons>
    </Modal>
  )
}

function shareWithClass(items: CloudFileItem[]) {
  const { storageUid, findRootDir } = GlobalStore.get()
  return postShareRecord({
    initFileAllShareRecord: false,
    ...splitByType(items),
    classUids: [classWorkspaceStore.get().classUid!],
    rootDirUid: findRootDir(RootDirType.myfile)!.dirUid,
    storageUid,
  })
}
