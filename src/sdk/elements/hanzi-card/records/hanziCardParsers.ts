import { pick } from 'lodash-es'
import { z } from 'zod'
import type { ParseOptions } from '../../../kernel/ids/ISaveInfoService'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { parseArraySafely } from '../../../save-info/conversions'
import { ElementSaveInfoParser } from '../../../save-info/elements/ElementSaveInfoParser'
import { FieldsParser, listOf, text } from '../../../save-info/FieldsParser'
import { optional_objectArray, optional_string } from '../../../save-info/fieldSchemas'
import type { HttpUri } from '../../../save-info/links/links'
import { UriParser } from '../../../save-info/links/UriParser'
import type { StoredNode } from '../../../save-info/unknownFields'
import { elementParser } from '../../elementParser'
import { applyToneNumber } from '../../pinyin/pinyinText'
import type { HanziInfo } from './HanziInfo'

const storedCellFields = ['_type', '_unknownFields', 'hanzi', 'pinyin', 'pinyinList', 'radical', 'strokeCount']

class HanziInfoParser extends FieldsParser {
  static saveName = 'HanziInfo'
  protected static fields = {
    hanzi: text,
    pinyin: text,
    pinyinList: (stored: unknown) => parseArraySafely(stored, ({ Item }: { Item: string }) => Item),
    radical: text,
    strokeCount: text,
  }
}

class PronounceParser extends FieldsParser {
  static saveName = 'Pronounce'
  protected static fields = {
    name: (stored: unknown) => String(stored).replaceAll('v', 'ü'),
    toneName: text,
    source: (stored: unknown, options: ParseOptions) => UriParser.parse(stored as string, options),
  }
}

const schema = z.strictObject({
  ...ElementSaveInfoParser.elementValidateSchema,
  _type: z.literal('HanziCard'),
  pinyin: optional_string,
  character: optional_string,
  hanziList: optional_objectArray,
  pronounceList: optional_objectArray,
})

class HanziCardSaveInfoParser extends elementParser('HanziCard', {
  character: text,
  pinyin: text,
  hanziList: listOf(HanziInfoParser),
  pronounceList: listOf(PronounceParser),
}) {
  static validate(card: unknown) {
    schema.parse(card)
  }

  static parse(node: StoredNode, options?: ParseOptions) {
    const card = super.parse(node, options)
    const { hanziList }: SaveRecord = card
    return hanziList.length > 0 ? card : { ...card, hanziList: [onlyCellOf(card)] }
  }

  static deparse({ hanziList = [], ...card }: SaveRecord, options?: ParseOptions): StoredNode {
    const cells: HanziInfo[] = hanziList
    return super.deparse(
      {
        ...card,
        // For programs that know cards of one character only.
        character: cells[0]?.hanzi ?? '',
        pinyin: cells[0]?.pinyin ?? '',
        hanziList: cells.map((cell) => pick(cell, storedCellFields)),
      },
      options,
    )
  }
}

/** Cards once had one character, and its reading with a number for the tone. */
function onlyCellOf({ character = '', pinyin, pronounceList }: SaveRecord): HanziInfo {
  const cell: HanziInfo = { _type: 'HanziInfo', hanzi: character, pinyinList: [] }
  const reading = pinyin && applyToneNumber(pinyin)
  const source: HttpUri | undefined = pronounceList[0]?.source
  if (!reading || !source) return cell
  return { ...cell, pinyin: reading, pinyinList: [reading], pinyinAudioList: { [reading]: source.url } }
}

export const hanziCardParsers = [HanziCardSaveInfoParser, PronounceParser, HanziInfoParser]
