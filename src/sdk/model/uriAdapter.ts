import { orvuDepsContainer } from '../kernel/di/container'
import { IBlobManager, type BlobItem } from '../kernel/ids/IBlobManager'
import { IReferenceManager, type ReferenceItem } from '../kernel/ids/IReferenceManager'
import { getExtensionByPath, isBlobUrl, isHttpUrl } from '../kernel/utils/addresses'
import { getBlobFromUrl } from '../kernel/utils/fetchBlob'
import { getHashFromBlob } from '../kernel/utils/md5'
import type { BlobUri, HttpUri, Link } from '../save-info/links/links'

type ResourceUri = HttpUri | BlobUri

const references = () => orvuDepsContainer.get(IReferenceManager)
const blobs = () => orvuDepsContainer.get(IBlobManager)

function blobUri({ hash, url, size }: BlobItem, extension?: string): BlobUri {
  return { _type: 'BlobUri', hash, url, _extraInfo: { size, extension } }
}

/** Makes the links that elements keep to their pictures, sounds and other files. */
export const uriAdapter = {
  /** Nothing for a resource that can't be read from anywhere. */
  createUriByReference({ hash, url, size, extension, miniUrl, originUrl }: ReferenceItem): ResourceUri | undefined {
    const source = { hash, url, _extraInfo: { size, extension } }
    if (isHttpUrl(url)) return { _type: 'HttpUri', ...source, miniUrl, originUrl }
    return isBlobUrl(url) ? { _type: 'BlobUri', ...source } : undefined
  },

  /** Bytes that the courseware holds already are not stored again. */
  async createUriByFile(file: Blob | File, hash?: string): Promise<ResourceUri> {
    const knownHash = hash || (await getHashFromBlob(file))
    const reference = references().getReferenceByHash(knownHash)
    const present = reference && uriAdapter.createUriByReference(reference)
    if (present) return present
    const name = 'name' in file ? file.name : ''
    return blobUri(await blobs().addBlob(file, knownHash), getExtensionByPath(name) || undefined)
  },

  async createUriByHttpUrl(url: string, extension?: string): Promise<BlobUri> {
    return blobUri(await blobs().createNewBlob(url), extension)
  },

  async getBlobSaveInfoFromUrl(url: string, file?: Blob, hash?: string): Promise<ResourceUri> {
    return uriAdapter.createUriByFile(file ?? (await getBlobFromUrl(url, false)).blob, hash)
  },

  /** Gives a link to local bytes an address that works in this page and this courseware. */
  async tryToTransform<Uri extends Link>(link: Uri): Promise<Uri | ResourceUri> {
    if (link._type !== 'BlobUri') return link
    const { hash = '' } = link
    const present = blobs().getBlobItem(hash)
    const reference = references().getReferenceByHash(hash)
    if (!present && reference) return uriAdapter.createUriByReference(reference) ?? link
    const item = present ?? (await blobs().createNewBlob(link.url))
    link.url = item.url
    return link
  },
}
