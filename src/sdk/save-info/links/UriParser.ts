import { z } from 'zod'
import type { IReferenceManager, ReferenceItem } from '../../kernel/ids/IReferenceManager'
import type { ParseOptions } from '../../kernel/ids/ISaveInfoService'
import { optional_object, optional_string, required_string } from '../fieldSchemas'
import { SaveInfoParser } from '../SaveInfoParser'
import { assertParseService } from '../unknownFields'
import { AppUriType, BlobUriType, HttpUriType, IdUriType, type Link } from './links'
import { appPrefix, blobPrefix, httpPrefixs, idPrefix, type BlobUri, type HttpUri } from './links'
import { packUriToHttpUrl } from './packUri'

const resourceFields = {
  url: required_string,
  hash: optional_string,
  _originRefId: optional_string,
  _unknownFields: optional_object,
  _extraInfo: optional_object,
}
const blobUriSchema = z.strictObject({ _type: z.literal(BlobUriType), ...resourceFields })
const httpUriSchema = z.strictObject({
  _type: z.literal(HttpUriType),
  ...resourceFields,
  miniUrl: optional_string,
  originUrl: optional_string,
  name: optional_string,
})

/** Between the link texts of the file and records that say where a resource can be fetched. Reads links of any kind. */
export class UriParser extends SaveInfoParser {
  static parse(text: string, { parseService }: ParseOptions = {}): Link {
    assertParseService(parseService)
    const { referenceManager, slideReferenceManager } = parseService
    const id = text.startsWith(idPrefix) ? text.slice(idPrefix.length) : ''
    const reference = referenceManager.getReferenceById(id)

    const link = reference && linkTo(reference, id)
    if (link) {
      slideReferenceManager?.add(id, link)
      return link
    }
    // Checked after the references, so that a known resource wins. `httpUrl` is worked out on
    // reading and isn't written back.
    if (!reference && text.startsWith(appPrefix)) {
      const url = text.slice(appPrefix.length)
      return { _type: AppUriType, url, httpUrl: packUriToHttpUrl(url) }
    }
    // Also the way for a reference whose address is neither on the web nor a blob. The whole text
    // is kept, so `deparse` can restore it.
    const unknown = { _type: IdUriType, id, url: text } as const
    slideReferenceManager?.recordUnknown(id, unknown)
    return unknown
  }

  /** Completes a link that was made from an address alone. */
  static fixUri<Uri extends Link>(link: Uri, referenceManager: IReferenceManager): Uri {
    // A link with a hash already belongs to a reference. One without gets the hash of the
    // reference with the same address, which makes `deparse` write it as an id instead of a bare
    // address. The link's own small and original addresses are replaced on the way.
    if (link._type !== HttpUriType || link.hash) return link
    const reference = referenceManager.getReferenceByUrl(link.url)
    if (!reference) return link
    const { hash, miniUrl, originUrl, extension, size } = reference
    return { ...link, hash, miniUrl, originUrl, _extraInfo: { extension, size } }
  }

  static deparse(record: Link, { parseService }: ParseOptions = {}): string {
    assertParseService(parseService)
    const { referenceManager, slideReferenceManager } = parseService
    const link = { ...this.fixUri(record, referenceManager) }
    UriParser.validateInner(link)
    switch (link._type) {
      case HttpUriType:
      case BlobUriType: {
        // A film from the web is no file of the courseware.
        if (link._type === HttpUriType && !link.hash) return link.url
        // The id to write is the one the manager returns here, which needn't be the `_originRefId`
        // that the link was read with.
        const id = referenceManager.add(link)
        slideReferenceManager?.add(id, { ...link, _originRefId: id })
        return idPrefix + id
      }
      case IdUriType:
        return link.id ? idPrefix + link.id : link.url
      case AppUriType:
        return appPrefix + link.url
      default:
        return ''
    }
  }

  /**
   * The two other kinds, `IdUri` and `AppUri`, pass without a check.
   */
  static validate(link: Link) {
    if (link._type === HttpUriType) httpUriSchema.parse(link)
    if (link._type === BlobUriType) blobUriSchema.parse(link)
  }
}

function linkTo(reference: ReferenceItem, id: string): HttpUri | BlobUri | undefined {
  const { hash, url, size, extension, miniUrl, originUrl } = reference
  // `size` and `extension` go under `_extraInfo` because the strict schemas above would reject
  // them as fields of the link.
  const source = { hash, url, _originRefId: id, _extraInfo: { size, extension } }
  if (httpPrefixs.some((prefix) => url.startsWith(prefix))) return { _type: HttpUriType, ...source, miniUrl, originUrl }
  if (url.startsWith(blobPrefix)) return { _type: BlobUriType, ...source }
  return undefined
}

export class IdUriParser extends UriParser {
  static saveName = IdUriType
}

export class HttpUriParser extends UriParser {
  static saveName = HttpUriType

  /**
   * Unlike the inherited check, this one also fails for a link of another kind, since the schema
   * fixes `_type`.
   */
  static validate(link: Link) {
    httpUriSchema.parse(link)
  }
}

export class BlobUriParser extends UriParser {
  static saveName = BlobUriType

  static validate(link: Link) {
    blobUriSchema.parse(link)
  }
}

export class AppUriParser extends UriParser {
  static saveName = AppUriType

  /**
   * Needs no parse service and sets no `httpUrl`. The prefix is cut off by length alone, so the
   * text must start with it.
   */
  static parse(text: string): Link {
    return { _type: AppUriType, url: text.slice(appPrefix.length) }
  }
}
