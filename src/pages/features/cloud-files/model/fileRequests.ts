import { GatewayClient } from '@pages/gateway'
import type { CloudDirInfo, CloudFileInfo, CloudFileRecord } from './cloudFile'

const files = '/quendal-gateway/teaching/file'

export interface FolderFile {
  fileCid: string
  fileUrl: string
  fileName: string
  /** Bytes, in decimal. */
  fileSize: string
  dirUid: string
  /** From the root to the file's folder. */
  dirPath: string[]
  dirUidPath: string[]
  /** Seconds since the epoch. */
  updateTime: number
}

interface Listing {
  dirUid: string
  /** Lists what has it in its name, at any depth below the folder. */
  searchKey?: string
  rootDirUid?: string
  storageUid: string
}

export interface ShareRequest {
  /** The classes replace those that could see the items before. */
  initFileAllShareRecord: boolean
  rootDirUid: string
  fileUids: string[]
  dirUids: string[]
  classUids: string[]
  storageUid: string
}

interface VxShareRequest {
  /** The folder that takes the courseware in. */
  dirUid: string
  storageUid: string
  vxFileItems: { vxFileName: string; vxFileSize: string; version?: string; vxFileUid: string }[]
  classUids: string[]
}

interface Entries {
  fileUids: string[]
  dirUids: string[]
}

type WayFromRoot = { dirUidPath: string[]; dirPath: string[] }

/** What is asked of the cloud about the teacher's files. Failures are told to the teacher by the gateway client. */
export const createFileRequests = (gateway: GatewayClient) => ({
  /** What is in a folder. */
  fetchFileAndDirInfo: (listing: Listing) => gateway.post<CloudFileRecord[]>(`${files}/v1/file/and/dir/info`, listing),
  getDirInfo: (dirUid: string) => gateway.get<CloudDirInfo & WayFromRoot>(`${files}/dir/v1/dir/${dirUid}`),
  /** A file with the address of its bytes. */
  getFileInfo: (fileUid: string) =>
    gateway.get<CloudFileInfo & WayFromRoot & { fileUrl: string }>(`${files}/v1/file/${fileUid}/info`),
  /** The page that shows a document. */
  getFilePreviewUrl: (fileUid: string) =>
    gateway.get<string>(`${files}/v1/file/preview/url`, { useHD: false, fileUid }),
  /** All files below a folder, at any depth. */
  getDirAllFiles: (dirUid: string) => gateway.get<FolderFile[]>(`${files}/v1/dir/${dirUid}/file/all`),
  fetchDirsFiles: (dirUids: string[]) => gateway.post<FolderFile[]>(`${files}/v1/dirs/file`, { dirUids }),
  /** The folder that a class's homework is collected in. */
  getClassWorkDir: (query: { storageUid: string; classUid: string }) =>
    gateway.get<{ dirUid: string }>('/quendal-gateway/room/teaching/v1/class/work/dir', query),

  /** `storageFileSize`: the bytes to add, in decimal. */
  checkStorageEnough: (upload: { storageUid: string; storageFileSize: string }) =>
    gateway.get<boolean>(`${files}/v1/storage/enough`, upload),
  /** What already has one of the names in that folder. */
  checkChildNames: (names: { fileNames: string[]; dirNames?: string[]; dirUid: string }) =>
    gateway.post<CloudFileRecord[]>(`${files}/v1/dir/child/name/check`, names),

  createDir: (folder: { parentDirUid: string; dirName: string; rootDirUid: string; storageUid: string }) =>
    gateway.post(`${files}/dir/v1/dir`, folder),
  renameFile: (file: { fileUid: string; fileName: string }) => gateway.put(`${files}/v1/file`, file),
  renameDir: (folder: { dirUid: string; dirName: string }) => gateway.put(`${files}/dir/v1/dir`, folder),
  moveFilesAndDirs: (entries: Entries & { newDirUid: string }) =>
    gateway.put(`${files}/v1/file/and/dir/location`, entries),
  deleteFilesAndDirs: (entries: Entries) => gateway.delete(`${files}/v1/file/and/dir`, entries),

  postShareRecord: (share: ShareRequest) => gateway.post(`${files}/share/v1/share/record`, share),
  postVxShare: (share: VxShareRequest) => gateway.post('/quendal-gateway/teaching/vx/file/v1/file', share),
  /** Classes no longer see the entries. */
  recallShares: (entries: Entries) => gateway.delete(`${files}/share/v1/share/record/all`, entries),
  recallShareRecords: (shareRecordUids: string[]) =>
    gateway.delete(`${files}/share/v1/share/record`, { shareRecordUids }),
})

export type FileRequests = ReturnType<typeof createFileRequests>

export const fileRequests = createFileRequests(GatewayClient)

export const {
  checkChildNames,
  checkStorageEnough,
  deleteFilesAndDirs,
  fetchDirsFiles,
  fetchFileAndDirInfo,
  getClassWorkDir,
  getDirAllFiles,
  getDirInfo,
  getFileInfo,
  getFilePreviewUrl,
  postShareRecord,
  recallShareRecords,
} = fileRequests
