import type { ServiceId } from '../di/container'

export interface BlobItem {
  size: number
  /** MD5 of the bytes. */
  hash: string
  blob: Blob
  /** Address in this page, until the item is removed. */
  url: string
}

/** Bytes that exist only on this machine, by hash. */
export interface IBlobManager {
  addBlob(blob: Blob, hash?: string): Promise<BlobItem>
  addBlobItem(item: BlobItem): void
  createNewBlob(url: string): Promise<BlobItem>
  getBlob(hash: string): Blob | undefined
  getBlobItem(hash: string): BlobItem | undefined
  removeBlob(hash: string): void
}
export const IBlobManager: ServiceId<IBlobManager> = Symbol('IBlobManager')
