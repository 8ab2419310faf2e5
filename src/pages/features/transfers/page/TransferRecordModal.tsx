/*
 * Shows uploads and downloads in a dialog, without a tab for finished transfers. The tables fetch
 * the records of this machine themselves, while the dialog fetches the cloud's, which both tables
 * list after their own.
 */
import { useEffect } from 'react'
import { transferRecordsStore, TransferTab } from '@pages/files'
import { Modal } from '@pages/ui-kit'
import { useTransferRecordSync } from '../records/cloudRecords'
import { DownloadRecordTable, UploadRecordTable } from './RecordTable'
import styles from './TransferPage.module.css'
import { TransferTabs } from './TransferTabs'

const lists = [
  { key: TransferTab.upload, label: '上传记录', list: <UploadRecordTable /> },
  { key: TransferTab.download, label: '下载记录', list: <DownloadRecordTable /> },
]

export function TransferRecordModal({ onClose }: { onClose: () => void }) {
  const { fetchResource } = useTransferRecordSync()
  // The function comes from an object made once for the module, so this runs once for each
  // opening, not on each render.
  useEffect(() => {
    void fetchResource()
    return transferRecordsStore.get().clear
  }, [fetchResource])
  return (
    <Modal open title="传输记录" width={548} border onClose={onClose}>
      <div className={styles.dialog}>
        <TransferTabs lists={lists} />
      </div>
    </Modal>
  )
}
