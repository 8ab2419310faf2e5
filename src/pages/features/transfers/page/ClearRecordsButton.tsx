import { transferRecordsStore } from '@pages/files'
import { Button } from '@pages/ui-kit'
import { useTransferRecordSync } from '../records/cloudRecords'
import styles from './TransferPage.module.css'

/** Deletes the selected finished records. */
export function ClearRecordsButton() {
  const { deleteFinishTransferRecord, fetchResource } = useTransferRecordSync()
  const selected = transferRecordsStore((state) => state.selectedFinishTransferRecords)
  if (selected.length === 0) return null

  async function clear() {
    if (!(await deleteFinishTransferRecord(selected))) return
    transferRecordsStore.set({ selectedFinishTransferRecords: [] })
    await fetchResource()
  }
  return (
    <Button type="text" className={styles.danger} onClick={() => void clear()}>
      清除记录
    </Button>
  )
}
