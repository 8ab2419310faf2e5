import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { IReferenceManager, ReferenceItem, ResourceLink } from '../../kernel/ids/IReferenceManager'
import type { SlideUriRegistry } from '../../kernel/ids/ISaveInfoService'
import { isBlobUrl } from '../../kernel/utils/addresses'
import { uriAdapter } from '../../model/uriAdapter'
import { BlobUriType, HttpUriType, IdUriType } from '../../save-info/links/links'

/**
 * Gives the links of a cached record their present addresses, in place: those of the service expire, and those of local
 * bytes end with their page. Notes each link in the slide's registry.
 */
export function updateStorageModelUrl(tree: object, references: IReferenceManager, registry: SlideUriRegistry) {
  const fields = tree as Record<string, unknown>
  for (const field of Object.keys(fields)) {
    const value = fields[field]
    if (typeof value !== 'object' || value === null) continue
    if (isStoredLink(value)) fields[field] = refreshLink(value, references, registry)
    else updateStorageModelUrl(value, references, registry)
  }
}

function isStoredLink(value: object): value is SaveRecord {
  const { _type } = value as SaveRecord
  return _type === HttpUriType || _type === BlobUriType || _type === IdUriType
}

function refreshLink(link: SaveRecord, references: IReferenceManager, registry: SlideUriRegistry): SaveRecord {
  const id = link._type === IdUriType ? link.id : link._originRefId
  const item = id ? references.getReferenceById(id) : references.getReferenceByHash(link.hash ?? '')
  const fresh = item ? exchangeUrl(link, item) : link
  if (fresh._type === IdUriType) registry.recordUnknown(fresh.id ?? '', fresh)
  else registry.add(id || (link.hash ?? ''), fresh as ResourceLink)
  return fresh
}

function exchangeUrl(link: SaveRecord, item: ReferenceItem): SaveRecord {
  if (link._type === IdUriType) {
    const source = uriAdapter.createUriByReference(item)
    return source ? { ...source, _originRefId: item.referenceId } : link
  }
  const { url, hash, miniUrl, originUrl } = item
  if (isBlobUrl(url)) {
    const { miniUrl: _mini, originUrl: _origin, name: _name, ...local } = link
    return { ...local, _type: BlobUriType, url, hash }
  }
  return url ? { ...link, _type: HttpUriType, hash, miniUrl, originUrl, url } : link
}
