import type { Logger } from '@shared/logger'
import { FileTransferStatus as Status, type TransferRecord } from '@shared/transfer-record'
import type { TransferProgress } from '../storage-driver/transferHelpers'
import { mergeUpload } from './mergeProgress'
import { RecordStore } from './RecordStore'

export class UploadRecordHelper extends RecordStore {
  constructor(path: string, logger: Pick<Logger, 'error'>) {
    super(path, mergeUpload, logger)
  }

  pushRecord(...records: TransferRecord[]) {
    this.records.unshift(...records)
    this.save()
  }

  protected override applyStatus(record: TransferRecord, status: Status) {
    super.applyStatus(record, status)
    // A stopped folder starts from the beginning when it is started again.
    if (record.dir && status === Status.stop) for (const file of record.files) file.transferSize = 0
  }

  /** A folder is a task of its own, single files share one. */
  protected override recordOf(progress: TransferProgress) {
    return super.recordOf(progress) ?? this.findRecord(progress.transferId)
  }
}
