/*
 * Says how dictation cards and their parts are stored. Each part has a parser with its name in the
 * file and a table of fields, and cardParser() adds the card's own fields to those of a general
 * element. The English and the Chinese card differ only in their type, so both exported lists end
 * with the same part parsers.
 */
import { z } from 'zod'
import { ElementSaveInfoParser } from '../../../save-info/elements/ElementSaveInfoParser'
import {
  FieldsParser,
  listOf,
  listOfAnyKind,
  nested,
  number,
  text,
  type FieldReaders,
} from '../../../save-info/FieldsParser'
import {
  optional_number,
  optional_object,
  optional_objectArray,
  optional_string,
} from '../../../save-info/fieldSchemas'
import { UriParser } from '../../../save-info/links/UriParser'
import type { StoredNode } from '../../../save-info/unknownFields'
import { elementParser } from '../../elementParser'

class MaterialInfoParser extends FieldsParser {
  static saveName = 'MaterialInfo'
  protected static fields = { grade: text, stage: text, version: text }
}

/**
 * The argument of number() is the default for a value that is missing or isn't a number: a
 * frequency of "a" is read as 2.
 */
class SettingInfoParser extends FieldsParser {
  static saveName = 'SettingInfo'
  protected static fields = {
    readingEffect: text,
    readingFrequency: number(2),
    readingInterval: number(10),
    readingMode: text,
  }
}

class DictationWordParser extends FieldsParser {
  static saveName = 'DictationWord'
  protected static fields = {
    duration: number(20_000_000),
    femaleAudioUri: nested(UriParser),
    femaleDownloadAudioUrl: text,
    maleAudioUri: nested(UriParser),
    maleDownloadAudioUrl: text,
    phoneticSymbol: text,
    unitCode: text,
    word: text,
    wordId: text,
    wordInterpretation: text,
  }
}

class DictationUnitParser extends FieldsParser {
  static saveName = 'DictationUnit'
  protected static fields = { title: text, unitCode: text, wordsInfos: listOf(DictationWordParser) }
}

/** A card can't do without it: the file keeps such a card as it is, and nobody sees it. */
const required =
  (parser: typeof FieldsParser): FieldReaders[string] =>
  (stored, options) => {
    // Only a missing field is refused. An empty string or null passes as an empty object, and the
    // fields then get their defaults.
    if (stored === undefined) throw new Error(`A dictation card is stored without its ${parser.saveName}.`)
    return parser.parse((stored || {}) as StoredNode, options)
  }

function cardParser(type: string) {
  // A strict object rejects keys that it doesn't list, so a new field of the card has to be added
  // here as well as to the table below.
  const schema = z.strictObject({
    ...ElementSaveInfoParser.elementValidateSchema,
    _type: z.literal(type),
    materialInfo: optional_object,
    settingInfo: optional_object,
    title: optional_string,
    count: optional_number,
    unitsInfos: optional_objectArray,
  })
  const FieldsOfCard = elementParser(type, {
    materialInfo: required(MaterialInfoParser),
    settingInfo: required(SettingInfoParser),
    title: text,
    count: number(2),
    unitsInfos: listOfAnyKind,
  })
  return class extends FieldsOfCard {
    /**
     * Reports a mismatch by throwing, not by a return value.
     */
    static validate(card: unknown) {
      schema.parse(card)
    }
  }
}

/**
 * The card's unitsInfos names no parser, so the one for units has to be in this list. Words need
 * no entry, since the unit parser names theirs itself.
 */
const partParsers = [MaterialInfoParser, SettingInfoParser, DictationUnitParser]

export const DictationCardSaveInfoParser = [cardParser('DictationCard'), ...partParsers]
export const ChineseDictationCardSaveInfoParser = [cardParser('ChineseDictationCard'), ...partParsers]
