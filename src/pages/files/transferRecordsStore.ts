import { bindStore, draftMiddleware, MemoryStorage } from '@pages/stores'
import type { TransferRecord } from '@shared/transfer-record'
import { type FileItemType, TransferTab, type TransferType } from './fileTypes'

/** A finished transfer as the cloud keeps it. */
export interface CloudTransferRecord {
  transferRecordUid: string
  /** The cloud item that was transferred. */
  fileItemUid: string
  fileName: string
  /** Bytes, in decimal. */
  fileSize: string
  itemType: FileItemType
  transferType: TransferType
  /** Downloads: where the file is on this machine, empty when it is gone. */
  localPath?: string
}

/** A row of the transfer tables: a transfer of the cloud's or one that still runs here. */
export interface TransferRow extends CloudTransferRecord {
  fileKey?: string
  localTransfer: Pick<TransferRecord, 'recordUid' | 'status' | 'totalSize' | 'transferSize'>
}

interface TransferRecordsState {
  currentTab: TransferTab
  /** The storage driver's records, newest first. */
  uploadRecords: TransferRecord[]
  downloadRecords: TransferRecord[]
  /** Finished ones, which the cloud keeps. */
  transferRecords: TransferRow[]
  selectedUploadRecords: TransferRow[]
  selectedDownloadRecords: TransferRow[]
  selectedFinishTransferRecords: TransferRow[]
  /** Uploads that have come into the cloud since the teacher closed the notice of them. */
  uploadFinishSta: number
  /** The same by class, for files that went into its workspace. */
  uploadFinishStaWithClasses: Record<string, number>
}

interface TransferRecordsActions {
  clear(): void
  clearSta(): void
}

export const transferRecordsStore = bindStore<TransferRecordsState & TransferRecordsActions>(
  new MemoryStorage(),
  draftMiddleware((store) => ({
    currentTab: TransferTab.upload,
    uploadRecords: [],
    downloadRecords: [],
    transferRecords: [],
    selectedUploadRecords: [],
    selectedDownloadRecords: [],
    selectedFinishTransferRecords: [],
    uploadFinishSta: 0,
    uploadFinishStaWithClasses: {},

    clear: () =>
      store.set({
        currentTab: TransferTab.upload,
        selectedUploadRecords: [],
        selectedDownloadRecords: [],
        selectedFinishTransferRecords: [],
      }),
    clearSta: () => store.set({ uploadFinishSta: 0, uploadFinishStaWithClasses: {} }),
  })),
)
