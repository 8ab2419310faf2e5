import { unescape } from 'lodash-es'
import type { Rect } from '../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { colorBrushCreator } from '../../model/brushes'
import { ElementSaveInfoCreator } from '../../save-info/elements/ElementSaveInfoParser'
import { richTextSaveInfoCreator } from '../../text-layer/richTextSaveInfoCreator'
import { handwriting } from './ruledPaperConstants'

/** A paper with one empty line. */
export function ruledPaperCreator(place: Rect): SaveRecord {
  return completeRuledPaper({ ...ElementSaveInfoCreator(place), opacity: 1, _type: 'RuledPaper' })
}

/** Fills in what older coursewares lack: the colours, and the text, of which they have the mere words. */
export function completeRuledPaper(record: SaveRecord): SaveRecord {
  const { richText, words } = record
  const isWritten = richText && (richText.text || !words)
  return {
    ...record,
    richText: isWritten ? richText : richTextSaveInfoCreator({ ...handwriting, text: plainWords(words) }),
    background: record.background ?? colorBrushCreator('#fff'),
    lineColor: record.lineColor ?? colorBrushCreator('#3FC87D'),
  }
}

/** Words were stored as markup. */
function plainWords(words = ''): string {
  return unescape(words.replace(/&#xD;/gi, '').replaceAll('&nbsp;', ' '))
}
