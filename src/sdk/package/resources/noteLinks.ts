import type { ParseService } from '../../kernel/ids/ISaveInfoService'
import { idPrefix } from '../../save-info/links/links'
import { UriParser } from '../../save-info/links/UriParser'

/** Notes each link that a part holds, also in what nobody read, so that its resource stays in the courseware. */
export function noteLinks(xml: string, parseService: ParseService) {
  for (const [, id] of xml.matchAll(/>\s*id:\/\/([^<]*)</g))
    UriParser.parse(idPrefix + id.trim().replaceAll('&amp;', '&'), { parseService })
}
