/*
 * Builds the parsers that turn stored word cards into records and back. `partParser` and
 * `wordElementParser` each make a class from two tables: the field readers do the reading, and a
 * strict zod schema serves `validate`. Most fields use plain readers, while links, the resource
 * pattern and the meanings of a synonym have readers of their own that deal with absent or divided
 * values. Synonyms are also joined on the way out, so both directions work with one meaning.
 */
import { z } from 'zod'
import type { ParseOptions } from '../../kernel/ids/ISaveInfoService'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { ElementSaveInfoParser } from '../../save-info/elements/ElementSaveInfoParser'
import { boolean, FieldsParser, type FieldReaders, listOf, number, text } from '../../save-info/FieldsParser'
import {
  optional_boolean,
  optional_number,
  optional_object,
  optional_objectArray,
  optional_string,
} from '../../save-info/fieldSchemas'
import { UriParser } from '../../save-info/links/UriParser'
import { isKeyedNode, type StoredNode } from '../../save-info/unknownFields'
import { elementParser } from '../elementParser'
import { defaultResourcePattern, joinMeanings, type SemanticInfo } from './wordContent'

type Reader = FieldReaders[string]

/** A record of one kind inside an element. */
export function partParser(kind: string, fields: FieldReaders, schema: z.ZodRawShape) {
  // A strict object refuses keys that are not listed, so `_unknownFields` has to be named here for
  // a record that carries it to pass.
  const record = z.strictObject({ _type: z.literal(kind), _unknownFields: optional_object, ...schema })
  return class extends FieldsParser {
    static saveName = kind
    protected static fields = fields
    static validate(part: unknown) {
      record.parse(part)
    }
  }
}

/** An element whose own fields are these. */
export function wordElementParser(type: string, fields: FieldReaders, schema: z.ZodRawShape) {
  // The element's own `schema` is spread last, so its entry wins over a common one of the same
  // name.
  const element = z.strictObject({ ...ElementSaveInfoParser.elementValidateSchema, _type: z.literal(type), ...schema })
  return class extends elementParser(type, fields) {
    static validate(record: unknown) {
      element.parse(record)
    }
  }
}

/**
 * A missing or empty link reads as `{}`.
 */
export const pronounceSource: Reader = (stored, options) => (stored ? UriParser.parse(stored as string, options) : {})

const ResourcePatternParser = partParser(
  'ResourcePattern',
  { resourcePattern: text, relativeText: text },
  { resourcePattern: optional_string, relativeText: optional_string },
)
export { ResourcePatternParser }

/**
 * Without a stored pattern the shared default object itself is handed out, so it must not be
 * changed in place.
 */
export const resourcePattern: Reader = (stored, options) =>
  stored ? ResourcePatternParser.parse(stored as StoredNode, options) : defaultResourcePattern

const SemanticInfoParser = partParser(
  'SemanticInfo',
  { semantic: text, partOfSpeech: text },
  { semantic: optional_string, partOfSpeech: optional_string },
)

const SentenceInfoParser = partParser(
  'SentenceInfo',
  { sentence: text, translation: text },
  { sentence: optional_string, translation: optional_string },
)

const PhrasesInfoParser = partParser(
  'PhrasesInfo',
  { phrase: text, translation: text },
  { phrase: optional_string, translation: optional_string },
)

/** Some programs store each meaning of a synonym by itself. */
const joinedMeanings: Reader = (stored, options) => {
  // The error costs this one synonym and not the card: a card with "lost", which has no meaning,
  // and "glad" keeps "glad".
  if (!isKeyedNode(stored)) throw new Error('A synonym is stored without its meaning.')
  // `flat` makes one list of a single node or of several. The meanings "adj." X and "v." Y become
  // one, with the part of speech "adj.v." and the text "X\r\nY".
  const meanings = [stored.SemanticInfo as StoredNode | StoredNode[]].flat()
  return [joinMeanings(meanings.map((meaning) => SemanticInfoParser.parse(meaning, options) as SemanticInfo))]
}

class SynonymsInfoParser extends partParser(
  'SynonymsInfo',
  { word: text, soundmark: text, pronounceFileName: text, pronounceSource, semantics: joinedMeanings },
  {
    word: optional_string,
    soundmark: optional_string,
    pronounceFileName: optional_string,
    pronounceSource: optional_object,
    semantics: optional_objectArray,
  },
) {
  /**
   * Joins once more, on a copy, because the record may hold several meanings or none by now. An
   * empty list gives one meaning with empty texts.
   */
  static deparse(synonym: SaveRecord, options?: ParseOptions) {
    return super.deparse({ ...synonym, semantics: [joinMeanings(synonym.semantics ?? [])] }, options)
  }
}

/**
 * A new field belongs in both tables, since the strict schema refuses a key that only the readers
 * know. `number(1)` makes an unreadable ratio such as "x" a 1.
 */
const WordCardParser = wordElementParser(
  'EnglishWordCard',
  {
    word: text,
    soundmark: text,
    currentContentType: text,
    isCollapsed: boolean,
    pronounceFileName: text,
    pronounceSource,
    semantics: listOf(SemanticInfoParser),
    sentences: listOf(SentenceInfoParser),
    phrases: listOf(PhrasesInfoParser),
    synonym: listOf(SynonymsInfoParser),
    scaleRatio: number(1),
    resourcePattern,
  },
  {
    word: optional_string,
    soundmark: optional_string,
    currentContentType: optional_string,
    isCollapsed: optional_boolean,
    pronounceFileName: optional_string,
    pronounceSource: optional_object,
    semantics: optional_objectArray,
    sentences: optional_objectArray,
    phrases: optional_objectArray,
    synonym: optional_objectArray,
    scaleRatio: optional_number,
    resourcePattern: optional_object,
  },
)

export const EnglishWordCardSaveInfoParser = [
  WordCardParser,
  SemanticInfoParser,
  SentenceInfoParser,
  PhrasesInfoParser,
  SynonymsInfoParser,
  ResourcePatternParser,
]
