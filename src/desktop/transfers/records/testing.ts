import { FileTransferStatus, type TransferRecord } from '@shared/transfer-record'

/** A record whose files have these states; the folder's files are named "0", "1" and so on. */
export function record(recordUid: string, dir: boolean, ...statuses: FileTransferStatus[]): TransferRecord {
  const files = statuses.map((status, index) => ({
    transferUid: String(index),
    fileName: `${index}.txt`,
    filePath: '',
    fileCid: '',
    totalSize: 10,
    transferSize: 0,
    status,
  }))
  const progress = { totalSize: 10 * files.length, transferSize: 0, status: FileTransferStatus.pending }
  return { taskUid: recordUid, recordUid, name: recordUid, dir, startTime: Date.now(), files, ...progress }
}
/** What the driver says about one of the files. */
export const push = (taskId: string, status: FileTransferStatus, transferSize = 5, transferId = '0') => ({
  taskId,
  transferId,
  totalSize: 10,
  transferSize,
  status,
})
