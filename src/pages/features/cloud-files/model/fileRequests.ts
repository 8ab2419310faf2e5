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

/** What is in a folder. */
export const fetchFileAndDirInfo = (listing: Listing) =>
  GatewayClient.post<CloudFileRecord[]>(`${files}/v1/file/and/dir/info`, listing)

/** A folder with the way to it from the root. */
export const getDirInfo = (dirUid: string) =>
  GatewayClient.get<CloudDirInfo & { dirUidPath: string[]; dirPath: string[] }>(`${files}/dir/v1/dir/${dirUid}`)

/** A file with the address of its bytes. */
export const getFileInfo = (fileUid: string) =>
  GatewayClient.get<CloudFileInfo & { fileUrl: string; dirUidPath: string[] }>(`${files}/v1/file/${fileUid}/info`)

/** The page that shows a document. */
export const getFilePreviewUrl = (fileUid: string) =>
  GatewayClient.get<string>(`${files}/v1/file/preview/url`, { useHD: false, fileUid })

export const deleteFilesAndDirs = (entries: { fileUids: string[]; dirUids: string[] }) =>
  GatewayClient.delete(`${files}/v1/file/and/dir`, entries)

export interface ShareRequest {
  /** The classes replace those that could see the items before. */
  initFileAllShareRecord: boolean
  rootDirUid: string
  fileUids: string[]
  dirUids: string[]
  classUids: string[]
  storageUid: string
}

export const postShareRecord = (share: ShareRequest) => GatewayClient.post(`${files}/share/v1/share/record`, share)

/** The folder that a class's homework is collected in. */
export const getClassWorkDir = (query: { storageUid: string; classUid: string }) =>
  GatewayClient.get<{ dirUid: string }>('/quendal-gateway/room/teaching/v1/class/work/dir', query)

/** `storageFileSize`: the bytes to add, in decimal. */
export const checkStorageEnough = (upload: { storageUid: string; storageFileSize: string }) =>
  GatewayClient.get<boolean>(`${files}/v1/storage/enough`, upload)

/** What already has one of the names in that folder. */
export const checkChildNames = (names: { fileNames: string[]; dirNames?: string[]; dirUid: string }) =>
  GatewayClient.post<CloudFileRecord[]>(`${files}/v1/dir/child/name/check`, names)

/** All files below a folder, at any depth. */
export const getDirAllFiles = (dirUid: string) => GatewayClient.get<FolderFile[]>(`${files}/v1/dir/${dirUid}/file/all`)

export const fetchDirsFiles = (dirUids: string[]) =>
  GatewayClient.post<FolderFile[]>(`${files}/v1/dirs/file`, { dirUids })
