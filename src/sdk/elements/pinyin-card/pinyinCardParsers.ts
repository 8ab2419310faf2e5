/*
 * Translates a pinyin card between its stored form and the record that the model works with. The
 * card's parser cleans both texts and hands the lists on to the parsers for recordings and letter
 * colors. Files write "ü" as "v", so reading goes through `fromTyped` and writing through
 * `toTyped`. The schema checks the record form, not the stored one.
 */
import { z } from 'zod'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { ParseOptions } from '../../kernel/ids/ISaveInfoService'
import type { ColorBrush } from '../../model/brushes'
import { parseArraySafely } from '../../save-info/conversions'
import { ElementSaveInfoParser } from '../../save-info/elements/ElementSaveInfoParser'
import {
  optional_boolean,
  optional_number,
  optional_object,
  optional_objectArray,
  optional_string,
} from '../../save-info/fieldSchemas'
import { anyKind, boolean, FieldsParser, listOf, number, text } from '../../save-info/FieldsParser'
import { UriParser } from '../../save-info/links/UriParser'
import { SaveInfoParser } from '../../save-info/SaveInfoParser'
import type { StoredNode } from '../../save-info/unknownFields'
import { elementParser } from '../elementParser'
import { applyToneNumber, fromTyped, toTyped, type Pronounce } from '../pinyin/pinyinText'

/** Of one character of the text, spaces included. */
export interface LetterBrush {
  _type: 'Item'
  colorBrush: ColorBrush
}

/** Older cards have capitals, and line breaks between their words. */
function normalizePinyinText(stored: unknown): string | undefined {
  // A text that the file lacks stays absent and isn't turned into the word "undefined".
  if (stored === undefined) return undefined
  // Lower case comes first, since only "&#xd;" is looked for: "LV&#xD;si" becomes "lv&#xd;si",
  // then "lv si" and at last "lü si". Were the break not replaced before the filter below, its
  // letters "xd" would stay in the text.
  const text = String(stored).toLowerCase().replaceAll('&#xd;', ' ').replace(/\s/g, ' ')
  return fromTyped(text).replace(/[^a-zü āáǎàōóǒòēéěèīíǐìūúǔùǖǘǚǜ]/g, '')
}

class PronounceParser extends FieldsParser {
  static saveName = 'Pronounce'
  protected static fields = {
    name: (stored: unknown) => fromTyped(stored as string),
    toneName: text,
    source: (stored: unknown, options: ParseOptions) => UriParser.parse(stored as string, options),
  }

  static parse(node: StoredNode, options?: ParseOptions) {
    const record = super.parse(node, options)
    // The stored tone name is ignored and made anew from the numbered name: "lv3" is read as "lü3"
    // and shown as "lǚ". A name that yields none gets an empty one.
    return record && { ...record, toneName: applyToneNumber(record.name) ?? '' }
  }

  /** Files have the number of the tone in both names. */
  static deparse(record: Pronounce, options?: ParseOptions) {
    // The marked name isn't written; "lü3" gives "lv3" for both.
    const name = toTyped(record.name)
    return super.deparse({ ...record, name, toneName: name }, options)
  }
}

class LetterBrushParser extends SaveInfoParser {
  static saveName = 'Item'

  static parse(node: StoredNode, options?: ParseOptions): LetterBrush | undefined {
    // The content of an `Item` is the color brush itself, so it is parsed as a whole and wrapped
    // for the model.
    const colorBrush = this.parseInner(node, options)
    return colorBrush && { _type: 'Item', colorBrush }
  }

  static deparse({ colorBrush }: LetterBrush, options?: ParseOptions) {
    return this.deparseInner(colorBrush, options)
  }
}

/**
 * Strict: a field that isn't listed makes the check throw, so a new field of the card has to be
 * added here as well as to the parser below.
 */
const schema = z.strictObject({
  ...ElementSaveInfoParser.elementValidateSchema,
  _type: z.literal('PinyinCard'),
  pinyin: optional_string,
  tonePinyin: optional_string,
  isTonePinyinsVisible: optional_boolean,
  pronounceList: optional_objectArray,
  brushes: optional_objectArray,
  lineColor: optional_object,
  background: optional_object,
  opacity: optional_number,
})

class PinyinCardSaveInfoParser extends elementParser('PinyinCard', {
  pinyin: normalizePinyinText,
  tonePinyin: normalizePinyinText,
  isTonePinyinsVisible: boolean,
  pronounceList: listOf(PronounceParser),
  // Each stored entry holds its brush under `Item`, which is taken off here.
  brushes: (stored, options) =>
    parseArraySafely(stored, ({ Item }: { Item: StoredNode }) => LetterBrushParser.parse(Item, options)),
  lineColor: anyKind,
  background: anyKind,
  opacity: number(1),
}) {
  static validate(card: unknown) {
    schema.parse(card)
  }

  static deparse({ pinyin = '', tonePinyin = '', ...card }: SaveRecord, options?: ParseOptions): StoredNode {
    // A plain "ü" is written as "v", while a marked one such as "ǚ" stays as it is.
    return super.deparse({ ...card, pinyin: toTyped(pinyin), tonePinyin: toTyped(tonePinyin) }, options)
  }
}

export const pinyinCardParsers = [PinyinCardSaveInfoParser, PronounceParser, LetterBrushParser]
