import type { Logger } from '@shared/logger'
import type { TransferRecord } from '@shared/transfer-record'
import { mergeDownload } from './mergeProgress'
import { RecordStore } from './RecordStore'

export class DownloadRecordHelper extends RecordStore {
  constructor(path: string, logger: Pick<Logger, 'error'>) {
    super(path, mergeDownload, logger)
  }

  /** A record that is there already stays as it is. */
  pushRecord(record: TransferRecord) {
    if (this.findRecord(record.recordUid)) return
    this.records.unshift(record)
    this.save()
  }
}
