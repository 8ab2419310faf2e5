import type { ParseService } from '../../kernel/ids/ISaveInfoService'
import { idPrefix } from '../../save-info/links/links'
import { UriParser } from '../../save-info/links/UriParser'

const links = />\s*id:\/\/([^<]*)</g

/** Notes each link that a part holds, also in what nobody read, so that its resource stays in the courseware. */
export function noteLinks(xml: string, parseService: ParseService) {
  for (const [, id] of xml.matchAll(links))
    UriParser.parse(idPrefix + id.trim().replaceAll('&amp;', '&'), { parseService })
}

/** `newIds` by the present ones. */
export function renameLinks(xml: string, newIds: ReadonlyMap<string, string>): string {
  if (newIds.size === 0) return xml
  return xml.replace(links, (link, id: string) => (newIds.has(id) ? `>${idPrefix}${newIds.get(id)}<` : link))
}
