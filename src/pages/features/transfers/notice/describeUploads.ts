import { FileTransferStatus as Status, type TransferRecord } from '@shared/transfer-record'

export const uploadNoticeId = 'upload-transfer-noticeId'

/** What follows the number of uploads in each state. */
interface UploadWords {
  running: string
  finished: string
  failed: string
}

/** Empty when there is nothing to tell. `finished`: uploads leave the records once the cloud has them. */
export function describeUploads(uploads: TransferRecord[], finished: number, words: UploadWords): string {
  const count = (...statuses: Status[]) => uploads.filter(({ status }) => statuses.includes(status)).length
  const parts: [number, string][] = [
    [count(Status.ing, Status.pending, Status.valid), words.running],
    [finished, words.finished],
    [count(Status.error, Status.syncError), words.failed],
  ]
  return parts
    .filter(([number]) => number > 0)
    .map((part) => part.join(''))
    .join('，')
}
