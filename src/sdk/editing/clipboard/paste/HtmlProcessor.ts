import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { hasHtmlCarrier, isInnerData, parseClipboardJson, readHtmlCarrier, repairQuotes } from '../clipboardFormat'
import { textSelectionRecord } from '../clipboardRecords'
import type { ClipboardServices } from '../clipboardServices'
import { findDataOperation } from './findDataOperation'
import type { InnerDataProcessor } from './InnerDataProcessor'
import { readText, type PasteContext } from './PasteContext'
import type { PasteProcessor } from './PasteProcessor'

/** Text from other programs, and records that came inside HTML. */
export class HtmlProcessor implements PasteProcessor<string> {
  constructor(
    private services: ClipboardServices,
    private innerData: InnerDataProcessor,
  ) {}

  extract(context: PasteContext) {
    return readText(context, 'text/html')
  }

  async parse(html: string) {
    if (!hasHtmlCarrier(html)) {
      const richText = await findDataOperation(this.services.component, 'parseRichText')?.(html)
      if (richText) return [textSelectionRecord(richText)]
    }
    const records = this.tryToParseInnerData(html)
    this.services.log.log('尝试解析html为内部数据: ', records)
    return records
  }

  tryToParseInnerData(html: string): SaveRecord[] | undefined {
    const json = readHtmlCarrier(html)
    const value = json && (this.parseJson(json) ?? this.parseJson(repairQuotes(json)))
    return isInnerData(value) ? value : undefined
  }

  private parseJson(json: string): unknown {
    try {
      return parseClipboardJson(json)
    } catch (error) {
      this.services.log.info('JSON parse fail', error)
      return undefined
    }
  }

  transform(records: SaveRecord[]) {
    return this.innerData.transform(records)
  }
}
