import type { IBlobManager } from '../../kernel/ids/IBlobManager'
import type { PushedVersion } from '../../kernel/ids/ICoursewareService'
import type { IReferenceManager } from '../../kernel/ids/IReferenceManager'
import { FileType, type CompoundDocument, type CoursewareFile } from '../../kernel/ids/IStorageService'
import { isHttpUrl } from '../../kernel/utils/addresses'

interface FileTables {
  referenceManager: IReferenceManager
  blobManager: IBlobManager
}

/** Gives files and resources the addresses that they have at the service. XML parts are then not kept here any more. */
export function updateFilesInfo(
  { files }: CompoundDocument,
  pushed: PushedVersion,
  { referenceManager, blobManager }: FileTables,
) {
  const addresses = addressesOf(pushed)
  for (const file of files) {
    const address = addresses.get(file.hash)
    if (address?.url) {
      Object.assign(file, address)
      Object.assign(referenceManager.getReferenceByHash(file.hash) ?? {}, address)
    }
    if (file.type === FileType.Document && isHttpUrl(file.url)) blobManager.removeBlob(file.hash)
  }
}

function addressesOf({ files = [], noNeedUploadFiles = [] }: PushedVersion) {
  const addresses = new Map<string, Partial<CoursewareFile>>()
  for (const { hash, url, miniUrl, originUrl, name } of noNeedUploadFiles)
    addresses.set(hash, { url, name, ...(miniUrl && { miniUrl }), ...(originUrl && { originUrl }) })
  for (const { hash, downloadUrl, fileKey } of files) addresses.set(hash, { url: downloadUrl, name: fileKey })
  return addresses
}
