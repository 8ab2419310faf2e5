import type { ParseService } from '../../kernel/ids/ISaveInfoService'
import { idPrefix } from '../../save-info/links/links'
import { UriParser } from '../../save-info/links/UriParser'

const links = />\s*id:\/\/([^<]*)</g
/** Links inside of longer texts and attributes, and resources that are named by their hash. */
const mentions = /id:\/\/((?:&amp;|[^\s&<>"'\\,;|(){}[\]])+)|[\da-f]{32}/gi

/** Notes each link that a part holds, also in what nobody read, so that its resource stays in the courseware. */
export function noteLinks(xml: string, parseService: ParseService) {
  const note = (id: string) => UriParser.parse(idPrefix + id, { parseService })
  const plain = (id: string) => id.trim().replaceAll('&amp;', '&')
  for (const [, id] of xml.matchAll(links)) note(plain(id))
  const { referenceManager } = parseService
  for (const [hash, id] of xml.matchAll(mentions)) {
    const resource = id ? referenceManager.getReferenceById(plain(id)) : referenceManager.getReferenceByHash(hash)
    if (resource) note(resource.referenceId)
  }
}

/** `newIds` by the present ones. */
export function renameLinks(xml: string, newIds: ReadonlyMap<string, string>): string {
  if (newIds.size === 0) return xml
  return xml.replace(links, (link, id: string) => (newIds.has(id) ? `>${idPrefix}${newIds.get(id)}<` : link))
}
