import { AccDownloadClient, AccUploadClient } from '@pages/channels'
import { RootDirType, TransferType } from '@pages/files'
import type { AccDownloadCommands, AccUploadCommands } from '@shared/channels/transfers'

/** Uploads or downloads: where their records come from and where the store keeps them. */
export interface TransferDirection {
  type: TransferType
  records: 'uploadRecords' | 'downloadRecords'
  selection: 'selectedUploadRecords' | 'selectedDownloadRecords'
  /** Transfers of other groups are shown by the features that start them. Absent: all are shown. */
  groups?: RootDirType[]
  channel: Pick<AccUploadCommands | AccDownloadCommands, 'listRecords' | 'deleteRecord' | 'onUpdate'>
  start(recordUids: string[]): Promise<void>
  stop(recordUids: string[]): Promise<void>
}

export const uploadDirection: TransferDirection = {
  type: TransferType.upload,
  records: 'uploadRecords',
  selection: 'selectedUploadRecords',
  groups: [RootDirType.myfile, RootDirType.classes],
  channel: AccUploadClient,
  start: (recordUids) => AccUploadClient.startUpload(recordUids),
  stop: (recordUids) => AccUploadClient.stopUpload(recordUids),
}

export const downloadDirection: TransferDirection = {
  type: TransferType.download,
  records: 'downloadRecords',
  selection: 'selectedDownloadRecords',
  channel: AccDownloadClient,
  start: (recordUids) => AccDownloadClient.startDownload(recordUids),
  stop: (recordUids) => AccDownloadClient.stopDownload(recordUids),
}
