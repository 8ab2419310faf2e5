/*
 * Brings cloud records and those of this machine into one row shape, so that tables and actions
 * can treat them alike. The status in localTransfer then tells them apart, and decides where a
 * record is deleted.
 */
import { type CloudTransferRecord, FileItemType, type TransferRow, type TransferType } from '@pages/files'
import { FileTransferStatus, type TransferRecord } from '@shared/transfer-record'

/**
 * The size arrives as text: '5' becomes 5 for both total and transferred size, so the row counts
 * as complete.
 */
export function rowOfCloudRecord(record: CloudTransferRecord): TransferRow {
  const size = Number(record.fileSize)
  return {
    ...record,
    localTransfer: {
      recordUid: record.transferRecordUid,
      status: FileTransferStatus.finish,
      totalSize: size,
      transferSize: size,
    },
  }
}

/**
 * Has no cloud uid yet, so the local one serves as the row's key and file uid.
 */
export function rowOfLocalRecord(record: TransferRecord, transferType: TransferType): TransferRow {
  const { recordUid, status, totalSize, transferSize } = record
  return {
    transferRecordUid: recordUid,
    fileItemUid: recordUid,
    fileKey: '',
    transferType,
    ...describeTransfer(record),
    localPath: record.path,
    localTransfer: { recordUid, status, totalSize, transferSize },
  }
}

/** What the cloud's records say of a transfer, too. */
export const describeTransfer = ({ name, totalSize, dir }: TransferRecord) => ({
  fileName: name,
  fileSize: String(totalSize),
  itemType: dir ? FileItemType.folder : FileItemType.file,
})

/** Uploaded, but not in the cloud's folders: it was refused, or waits for the cloud. */
export const isUnsynced = ({ status }: Pick<TransferRecord, 'status'>) =>
  status === FileTransferStatus.syncError || status === FileTransferStatus.valid

export const isFinished = ({ localTransfer }: TransferRow) => localTransfer.status === FileTransferStatus.finish
/**
 * For a cloud row this gives the cloud's uid, which is why deleteRecords drops finished rows
 * before it asks the desktop process.
 */
export const localUidsOf = (rows: TransferRow[]) => rows.map(({ localTransfer }) => localTransfer.recordUid)
