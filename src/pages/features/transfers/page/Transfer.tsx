/*
 * Puts the tabs for running uploads, running downloads and finished transfers on a page, and
 * clears the store's state when the page is left.
 */
import { useEffect } from 'react'
import { transferRecordsStore, TransferTab } from '@pages/files'
import { FinishedRecordTable } from './FinishedRecordTable'
import { DownloadRecordTable, UploadRecordTable } from './RecordTable'
import styles from './TransferPage.module.css'
import { TransferTabs } from './TransferTabs'

/**
 * Made once for the module, but a table mounts, and fetches, only while TransferTabs puts it in
 * the open tab.
 */
const lists = [
  { key: TransferTab.upload, label: '上传中', list: <UploadRecordTable /> },
  { key: TransferTab.download, label: '下载中', list: <DownloadRecordTable /> },
  { key: TransferTab.finishRecord, label: '传输完成', list: <FinishedRecordTable /> },
]

/** The transfers as a page of the cloud files. */
export function Transfer() {
  // Nothing happens on mount: clear is returned as the effect's cleanup.
  useEffect(() => transferRecordsStore.get().clear, [])
  return (
    <div className={styles.page}>
      <h1 className={styles.head}>文件传输</h1>
      <TransferTabs lists={lists} />
    </div>
  )
}
