import { FileTransferStatus as Status, type TransferRecord, type TransferRecordFile } from '@shared/transfer-record'
import type { TransferProgress } from '../storage-driver/transferHelpers'

/** Takes over what the driver says about one of the record's files. False: it changes nothing. */
export type MergeProgress = (record: TransferRecord, progress: TransferProgress, now: number) => boolean

export const mergeDownload: MergeProgress = (record, progress, now) => {
  if (record.status === Status.stop) return false
  const { status, totalSize, transferSize } = progress
  const isMoving = status === Status.finish || status === Status.ing

  if (record.dir) {
    const file = fileOf(record, progress)
    if (!file) return false
    Object.assign(file, { totalSize, status }, isMoving && { transferSize })
    record.transferSize = sum(record.files, 'transferSize')
    setFolderStatus(record, Status.ing, now)
  } else {
    if (!record.totalSize) record.totalSize = totalSize
    if (isMoving) record.transferSize = transferSize
    record.status = status
  }
  if (record.status === Status.finish) record.totalDuration = record.startTime ? now - record.startTime : 0
  return true
}

export const mergeUpload: MergeProgress = (record, progress, now) => {
  if (record.status === Status.stop) return false
  const { status, totalSize, transferSize, cid = '', fileKey } = progress
  const file = fileOf(record, progress)

  if (record.dir) {
    if (!file) return false
    Object.assign(file, { totalSize, transferSize, status })
    record.totalSize = sum(record.files, 'totalSize')
    record.transferSize = sum(record.files, 'transferSize')
    setFolderStatus(record, Status.pending, now)
  } else {
    record.totalSize = totalSize
    if (status !== Status.caching) record.transferSize = transferSize
    record.status = singleFileStatus[status] ?? status
    if (status === Status.finish) record.finishTime = now
  }
  if (file && status === Status.finish) Object.assign(file, { fileCid: cid, fileKey })
  return true
}

/** Preparing a single file is no state of its own for the user. */
const singleFileStatus: Partial<Record<Status, Status>> = {
  [Status.cacheError]: Status.error,
  [Status.caching]: Status.pending,
}

/** `begun` is the state of a folder of which some files are done and none moves. */
function setFolderStatus(record: TransferRecord, begun: Status, now: number) {
  const has = (...statuses: Status[]) => record.files.some(({ status }) => statuses.includes(status))
  const isEnded = record.files.every(({ status }) => ended.has(status))
  const isFinished = isEnded && !has(Status.error, Status.cacheError)
  if (isFinished) {
    record.status = Status.finish
    record.finishTime = now
  } else if (isEnded) record.status = has(Status.finish) ? Status.partialFinish : Status.error
  else if (has(Status.ing)) record.status = Status.ing
  else record.status = has(Status.finish) ? begun : Status.pending
}

const ended = new Set<Status>([Status.finish, Status.error, Status.cacheError])

const fileOf = ({ files }: TransferRecord, { transferId }: TransferProgress) =>
  files.find(({ transferUid }) => transferUid === transferId)

const sum = (files: TransferRecordFile[], size: 'totalSize' | 'transferSize') =>
  files.reduce((total, file) => total + file[size], 0)
