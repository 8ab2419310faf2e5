/*
 * Reads a stored word page into the fields of its model and writes it back. Each parser pairs the
 * readers of its fields with their schemas, and the page's parser nests those of its sentences,
 * phrases and synonyms. Definitions and the meanings of synonyms are stored as single elements but
 * held as lists of at most one text, so they have readers of their own.
 */
import type { ParseOptions } from '../../kernel/ids/ISaveInfoService'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { listOf, nested, number, text, type FieldReaders } from '../../save-info/FieldsParser'
import { optional_number, optional_object, optional_objectArray, optional_string } from '../../save-info/fieldSchemas'
import { RichTextSaveInfoParser } from '../../save-info/text/RichTextSaveInfoParser'
import type { StoredNode } from '../../save-info/unknownFields'
import {
  partParser,
  pronounceSource,
  resourcePattern,
  ResourcePatternParser,
  wordElementParser,
} from '../word-card/wordCardParsers'

/** A rich text that is stored under a name of its own. */
const pageTextParser = (kind: string) =>
  class extends RichTextSaveInfoParser {
    /**
     * Each call makes a new class, so the name of one kind doesn't overwrite that of another.
     */
    static saveName = kind
  }

/**
 * Used for the definition of the page as well as for the meaning of a synonym.
 */
const SemanticParser = pageTextParser('Semantic')
const PhraseParser = pageTextParser('Phrase')

const PageSentenceInfoParser = partParser(
  'PageSentenceInfo',
  { sentence: nested(pageTextParser('Sentence')) },
  { sentence: optional_object },
)

/** The text is the whole content of its field. */
const synonymMeaning: FieldReaders[string] = (stored, options) =>
  stored ? [SemanticParser.parse(stored as StoredNode, options)] : []

class PageSynonymInfoParser extends partParser(
  'PageSynonymInfo',
  { word: text, soundmark: text, pronounceFileName: text, pronounceSource, semantics: synonymMeaning },
  {
    word: optional_string,
    soundmark: optional_string,
    pronounceFileName: optional_string,
    pronounceSource: optional_object,
    semantics: optional_objectArray,
  },
) {
  /**
   * The counterpart of `synonymMeaning`. The meaning is taken out before the base class writes the
   * remaining fields, then added as a single element: `[a]` becomes `Semantics` holding `a`
   * itself. An empty or absent list adds nothing.
   */
  static deparse({ semantics = [], ...synonym }: SaveRecord, options?: ParseOptions) {
    const [meaning] = semantics
    return {
      ...super.deparse(synonym, options),
      ...(meaning && { Semantics: SemanticParser.deparse(meaning, options) }),
    }
  }
}

/** A single element, unlike the other three. */
const definitions: FieldReaders[string] = (stored, options) => {
  // Here the text lies one level deeper than in a synonym, under `Semantic` inside the field. If
  // either level is absent, the result is an empty list.
  const definition = (stored as StoredNode | undefined)?.Semantic
  return definition ? [SemanticParser.parse(definition as StoredNode, options)] : []
}

/**
 * The −1 for the background is also the model's default, whereas a newly created page starts at 0.
 */
const VocabularyPageParser = wordElementParser(
  'VocabularyPage',
  {
    word: text,
    pronounce: text,
    englishWordContentType: text,
    pronounceFileName: text,
    pronounceSource,
    semantics: definitions,
    sentences: listOf(PageSentenceInfoParser),
    phrases: listOf(PhraseParser),
    synonym: listOf(PageSynonymInfoParser),
    backgroundIndex: number(-1),
    resourcePattern,
  },
  {
    word: optional_string,
    pronounce: optional_string,
    englishWordContentType: optional_string,
    pronounceFileName: optional_string,
    pronounceSource: optional_object,
    semantics: optional_objectArray,
    sentences: optional_objectArray,
    phrases: optional_objectArray,
    synonym: optional_objectArray,
    backgroundIndex: optional_number,
    resourcePattern: optional_object,
  },
)

export const VocabularyPageSaveInfoParser = [
  VocabularyPageParser,
  SemanticParser,
  PhraseParser,
  PageSentenceInfoParser,
  PageSynonymInfoParser,
  ResourcePatternParser,
]
