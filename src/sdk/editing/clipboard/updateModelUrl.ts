import type { IReferenceManager, ReferenceItem, ResourceLink } from '../../kernel/ids/IReferenceManager'
import { isHttpUrl } from '../../kernel/utils/addresses'
import { ReferenceUriTypes } from '../../save-info/links/links'

type References = Pick<IReferenceManager, 'getReferenceById' | 'getReferenceByHash' | 'getReferenceByUrl'>

/** Lets copied records name their resources so that other coursewares understand it: by web address, where there is one. */
export function updateModelUrl(record: object, references: References) {
  for (const member of Object.values(record)) {
    if (typeof member !== 'object' || member === null) continue
    if (ReferenceUriTypes.includes(member._type)) updateLink(member, references)
    else updateModelUrl(member, references)
  }
}

function updateLink(link: ResourceLink & Pick<ReferenceItem, 'miniUrl' | 'originUrl'>, references: References) {
  if (link._type === 'BlobUri') {
    const reference = link._originRefId
      ? references.getReferenceById(link._originRefId)
      : references.getReferenceByHash(link.hash ?? '')
    // A resource that was never uploaded has only an address of this page.
    if (reference && isHttpUrl(reference.url)) {
      const { url, miniUrl, originUrl } = reference
      Object.assign(link, { _type: 'HttpUri', url, miniUrl, originUrl })
    }
  }
  if (link._type === 'HttpUri' && !link.hash) {
    const reference = references.getReferenceByUrl(link.url)
    if (reference) {
      const { hash, extension, size } = reference
      Object.assign(link, { hash, _extraInfo: { extension, size } })
    }
  }
  link._originRefId = ''
}
