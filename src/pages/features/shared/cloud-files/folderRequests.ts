import { GatewayClient } from '@pages/gateway'

const files = '/quendal-gateway/teaching/file'

/** A folder and the way to it from the root. */
export interface DirInfo {
  dirUidPath: string[]
  dirPath: string[]
}

/** An entry of a folder whose name is taken: a file or a folder. */
export interface NameClash {
  fileInfoResp?: { fileUid: string }
  dirInfoResp?: { dirUid: string }
}

export interface FolderFile {
  fileCid: string
  fileUrl: string
  fileName: string
  fileSize: number
  dirUid: string
  dirPath: string[]
  /** Seconds since the epoch. */
  updateTime: number
}

export const deleteFilesAndDirs = (entries: { fileUids: string[]; dirUids: string[] }) =>
  GatewayClient.delete(`${files}/v1/file/and/dir`, entries)

/** `storageFileSize`: the bytes to upload, in decimal. */
export const checkStorageEnough = (upload: { storageUid: string; storageFileSize: string }) =>
  GatewayClient.get<boolean>(`${files}/v1/storage/enough`, upload)

export const fetchDirInfo = (dirUid: string) => GatewayClient.get<DirInfo>(`${files}/dir/v1/dir/${dirUid}`)

export const checkChildNameClash = (names: { fileNames: string[]; dirNames?: string[]; dirUid: string }) =>
  GatewayClient.post<NameClash[]>(`${files}/v1/dir/child/name/check`, names)

export const fetchDirsFiles = (dirUids: string[]) =>
  GatewayClient.post<FolderFile[]>(`${files}/v1/dirs/file`, { dirUids })
