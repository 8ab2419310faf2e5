export const FileTransferStatus = {
  finish: 0,
  ing: 1,
  error: 2,
  /** The storage driver prepares the file. */
  caching: 3,
  cacheError: 4,
  /** Waiting: new or restarted. */
  pending: 5,
  /** A folder whose files have all ended, some of them failed. */
  partialFinish: 6,
  /** Stopped by the user. */
  stop: 7,
  /** Set by the cloud file pages only; shown as failed. */
  syncError: 8,
  /** Set by the cloud file pages only; shown as waiting. */
  valid: 9,
} as const

export type FileTransferStatus = (typeof FileTransferStatus)[keyof typeof FileTransferStatus]

/** One file inside a transfer. Sizes are bytes. */
export interface TransferRecordFile {
  /** The storage driver's id of this file transfer. */
  transferUid: string
  fileName: string
  /** Downloads: full local target. Folder uploads: local source. Single-file uploads: empty. */
  filePath: string
  /** Content id in storage; uploads get it when they finish. */
  fileCid: string
  /** Uploads: storage key, known when they finish. */
  fileKey?: string
  /** Downloads: source address, empty when the file comes from a peer. */
  fileUrl?: string
  totalSize: number
  transferSize: number
  status: FileTransferStatus
}

/** One upload or download as the user sees it: a file, or a folder with its files. Sizes are bytes. */
export interface TransferRecord {
  /** The storage driver's task; several single-file uploads of one request share it. */
  taskUid: string
  recordUid: string
  name: string
  dir: boolean
  /** The feature that the transfer belongs to, such as "my-document". */
  groupId?: string
  totalSize: number
  transferSize: number
  /** Downloads: the id that the caller gave. */
  uid?: string
  status: FileTransferStatus
  /** Downloads: local target. Single-file uploads: local source. Absent on folder uploads. */
  path?: string
  /** Milliseconds since 1970. */
  startTime: number
  finishTime?: number
  totalDuration?: number
  /** Uploads: text of the page that asked, handed back unchanged. */
  extraState?: string
  /** Uploads: the cloud folder they go into. */
  parentUid?: string
  storageUid?: string
  /** Single-file uploads whose source is archived first. */
  zip?: { zipName: string; zipPath: string; enable: boolean }
  /** Uploads that stay on the local network. */
  noCloud?: boolean
  files: TransferRecordFile[]
}

export type TransferChange = 'add' | 'update' | 'delete'
