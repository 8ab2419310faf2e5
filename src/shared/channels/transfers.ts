import type { Unsubscribe } from '../exposed'
import type { FileTransferStatus, TransferChange, TransferRecord } from '../transfer-record'
import type { ChannelContract } from './channelContract'

export interface DownloadFileRequest {
  taskUid: string
  transferUid: string
  fileCid: string
  /** Pieces of the target folder's path. */
  filePath: string[]
  name: string
  /** Bytes. */
  totalSize: number
  /** Empty for a download from a peer. */
  fileUrl: string
  uid: string
  groupId?: string
}

export interface DownloadDirRequest {
  taskUid: string
  name: string
  groupId?: string
  uid: string
  /** Pieces of the target folder's path. */
  dirPath: string[]
  files: {
    fileCid: string
    /** Pieces of the path of the file's folder. */
    realPath: string[]
    fileName: string
    fileUrl: string
    totalSize: number
    transferId: string
  }[]
}

export interface UploadFilesRequest {
  taskUid: string
  groupId: string
  /** Local network only. */
  noCloud?: boolean
  extraState?: string
  files: {
    transferUid: string
    filePath: string
    totalSize: number
    name: string
    parentUid: string
    storageUid: string
    zip?: { enable: boolean }
  }[]
}

export interface UploadDirRequest {
  taskUid: string
  /** The local folder. */
  dirName: string
  groupId: string
  totalSize: number
  noCloud?: boolean
  extraState?: string
  parentUid?: string
  files: { transferUid: string; filePath: string; totalSize: number; name: string }[]
}

export type TransferListener = (change: TransferChange, records: TransferRecord[]) => void

export interface AccDownloadCommands {
  downloadDir(request: DownloadDirRequest): Promise<void>
  downloadFile(request: DownloadFileRequest, silent?: boolean): Promise<void>
  deleteRecord(recordUids: string[]): Promise<void>
  startDownload(recordUids: string[]): Promise<void>
  stopDownload(recordUids: string[]): Promise<void>
  listFinishRecords(groups?: string | string[]): Promise<TransferRecord[]>
  /** Newest first. */
  listRecords(groups?: string | string[]): Promise<TransferRecord[]>
  getYkrStudentFileStorePath(): Promise<string>
  clearRecords(group?: string): void
  onUpdate(handler: TransferListener): Unsubscribe
}

export const accDownloadChannel: ChannelContract<AccDownloadCommands> = {
  name: 'acc-download',
  commands: {
    downloadDir: 'invoke',
    downloadFile: 'invoke',
    deleteRecord: 'invoke',
    startDownload: 'invoke',
    stopDownload: 'invoke',
    listFinishRecords: 'invoke',
    listRecords: 'invoke',
    getYkrStudentFileStorePath: 'invoke',
    clearRecords: 'call',
    onUpdate: 'listen',
  },
}

export interface AccUploadCommands {
  uploadFiles(request: UploadFilesRequest): Promise<void>
  uploadDir(request: UploadDirRequest): Promise<void>
  deleteRecord(recordUids: string[]): Promise<void>
  startUpload(recordUids: string[]): Promise<void>
  stopUpload(recordUids: string[]): Promise<void>
  listFinishRecords(groups?: string | string[]): Promise<TransferRecord[]>
  /** Newest first. */
  listRecords(groups?: string | string[]): Promise<TransferRecord[]>
  updateStatus(recordUids: string[], status: FileTransferStatus): Promise<void>
  clearRecords(group?: string): void
  onUpdate(handler: TransferListener): Unsubscribe
}

export const accUploadChannel: ChannelContract<AccUploadCommands> = {
  name: 'acc-upload',
  commands: {
    uploadFiles: 'invoke',
    uploadDir: 'invoke',
    deleteRecord: 'invoke',
    startUpload: 'invoke',
    stopUpload: 'invoke',
    listFinishRecords: 'invoke',
    listRecords: 'invoke',
    updateStatus: 'invoke',
    clearRecords: 'call',
    onUpdate: 'listen',
  },
}

/** What this machine or a peer announces about itself on the local network. */
export interface NodeMetaData {
  /** 1 teacher, 0 student. */
  rule: 0 | 1
  appCode: string
  hostname?: string
  teaching?: boolean
  groupUid?: string
  deviceUid?: string
  inClassInfo?: Record<string, unknown>
}

export interface PeerNode {
  peerId?: string
  connInterfaceInfo: { macAddr: string; localIp: string; netMask?: string }
  appMetaData: NodeMetaData
  [field: string]: unknown
}

export interface AccNodeCommands {
  regist(metaData: NodeMetaData): Promise<{ localNodeInfo: any }>
  listNode(query: {
    taskId: string
    metaData: Partial<NodeMetaData>
    ipRangeStart?: string
    ipRangeEnd?: string
  }): Promise<{ peerNodeInfos?: PeerNode[] }>
  sendMessage(reqMethod: string, reqParam: unknown, deskPeerIds: string[]): void
  onMessage(handler: (message: { reqMethod: string; reqParam: any }) => void): Unsubscribe
}

export const accNodeChannel: ChannelContract<AccNodeCommands> = {
  name: 'acc-node',
  commands: { regist: 'invoke', listNode: 'invoke', sendMessage: 'call', onMessage: 'listen' },
}
