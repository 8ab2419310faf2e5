/*
 * Sets up a kernel that knows topics and pictures, and gives a `read` and a `write` that share its
 * save service.
 */
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { ISaveInfoService, type ParseService } from '../../../kernel/ids/ISaveInfoService'
import { toJsonx } from '../../../package/xml/toJsonx'
import { toXml } from '../../../package/xml/toXml'
import { ElementsSaveInfoParser } from '../../../save-info/elements/ElementsSaveInfoParser'
import type { StoredNode } from '../../../save-info/unknownFields'
import { registerSaveInfoParsers } from '../../../startup/registerSaveInfoParsers'
import { testKernel } from '../../../testing/testKernel'
import { PictureComponent } from '../../picture/PictureComponent'
import { TopicComponent } from '../TopicComponent'

/** Writes elements into a file and reads them from there. */
export function openFile() {
  const saveInfo = testKernel({ components: [TopicComponent, PictureComponent] }).get(ISaveInfoService)
  // The parsers must be registered before `read` or `write` is called.
  registerSaveInfoParsers()
  const options = { parseService: { saveInfo } as ParseService }
  const read = (xml: string) => {
    // The elements are wrapped in a slide, since the parser takes the list found under `Elements`.
    const { Slide } = toJsonx(`<Slide><Elements>${xml}</Elements></Slide>`) as { Slide: StoredNode }
    return ElementsSaveInfoParser.parse(Slide.Elements as StoredNode[], options)!
  }
  const write = (record: SaveRecord) => {
    const xml = toXml({ Slide: { Elements: ElementsSaveInfoParser.deparse([record], [], options).elements } })
    // Greedy up to the last closing tag, so nested `Elements` stay whole, and `s` lets the match
    // run over line breaks.
    return /<Elements>(.*)<\/Elements>/s.exec(xml)![1]
  }
  return { read, write }
}
