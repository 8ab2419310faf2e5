import { ToolButtonGroup } from '@pages/features/cloud-files'
import { Button } from '@pages/ui-kit'
import { FileTransferStatus as Status } from '@shared/transfer-record'
import { downloadDirection, type TransferDirection, uploadDirection } from '../records/directions'
import { isFinished } from '../records/transferRows'
import { useDownloadRecords, useUploadRecords } from '../records/useTransferRecords'
import { useTransferRows } from '../records/useTransferRows'
import styles from './TransferPage.module.css'

interface BatchToolbarProps {
  direction: TransferDirection
  actions: Pick<ReturnType<typeof useUploadRecords>, 'start' | 'stop' | 'deleteRecords'>
  /** What is done with the rows. */
  word: string
}

export const UploadBatchToolbar = () => (
  <BatchToolbar direction={uploadDirection} actions={useUploadRecords()} word="上传" />
)
export const DownloadBatchToolbar = () => (
  <BatchToolbar direction={downloadDirection} actions={useDownloadRecords()} word="下载" />
)

/** For the selected transfers. Those that have finished can only be deleted. */
function BatchToolbar({ direction, actions, word }: BatchToolbarProps) {
  const { selected } = useTransferRows(direction)
  if (selected.length === 0) return null
  const statuses = selected.filter((row) => !isFinished(row)).map(({ localTransfer }) => localTransfer.status)
  const areAll = (...wanted: Status[]) => statuses.length > 0 && statuses.every((status) => wanted.includes(status))
  return (
    <ToolButtonGroup>
      <Button type="text" disabled={!areAll(Status.stop, Status.error)} onClick={() => void actions.start(selected)}>
        开始{word}
      </Button>
      <Button type="text" disabled={!areAll(Status.pending, Status.ing)} onClick={() => void actions.stop(selected)}>
        暂停{word}
      </Button>
      <Button type="text" className={styles.danger} onClick={() => void actions.deleteRecords(selected)}>
        删除
      </Button>
    </ToolButtonGroup>
  )
}
