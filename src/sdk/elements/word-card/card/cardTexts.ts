/*
 * Translates between the plain texts that a saved card keeps and the rich texts that it shows. One
 * table tells for each content type which fields hold the two forms and how to read or write an
 * item's text. `withRichTexts` goes through all types and derives the rich form from the plain
 * one, with the card's word passed on for highlighting.
 */
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import type { RichText } from '../../../text-layer/RichText'
import { createContentRichText, highlightContent } from '../content/contentTexts'
import {
  EnglishWordContentType,
  isSingleText,
  semanticInfo,
  type PhrasesInfo,
  type SemanticInfo,
  type SentenceInfo,
  type SynonymsInfo,
} from '../wordContent'

const { SEMANTIC, PHRASE, SENTENCE, SYNONYM } = EnglishWordContentType

/** What the file keeps of a card's texts. */
export interface CardContent {
  semantics: SemanticInfo[]
  phrases: PhrasesInfo[]
  sentences: SentenceInfo[]
  synonym: SynonymsInfo[]
}

/** The same texts as the card shows them. */
export interface CardTexts {
  semanticRichText: RichText[]
  phraseRichText: RichText[]
  sentenceRichText: RichText[]
  synonymRichText: RichText[]
}

export const sentenceInfo = (translation = ''): SentenceInfo => ({ _type: 'SentenceInfo', sentence: '', translation })

interface CardTextKind {
  items: keyof CardContent
  texts: keyof CardTexts
  /**
   * Items are `any` because each kind has its own item type. Callers must pair a kind only with
   * items from its own list.
   */
  read(item: any): string | undefined
  write(item: any, text: string): SaveRecord
}

const translated = {
  read: ({ translation }: SentenceInfo | PhrasesInfo) => translation,
  // Returns a new item and leaves the given one as it was. The other fields, such as the sentence,
  // are carried over.
  write: (item: SentenceInfo | PhrasesInfo, translation: string) => ({ ...item, translation }),
}

/** Where the texts of each kind are. */
export const cardTextKinds: Record<EnglishWordContentType, CardTextKind> = {
  [SEMANTIC]: {
    items: 'semantics',
    texts: 'semanticRichText',
    read: ({ semantic }: SemanticInfo) => semantic,
    // The default item lets a text be written when the list has no item yet.
    write: (item: SemanticInfo = semanticInfo(), semantic) => ({ ...item, semantic }),
  },
  [PHRASE]: {
    items: 'phrases',
    texts: 'phraseRichText',
    ...translated,
    write: (item: PhrasesInfo = { _type: 'PhrasesInfo', phrase: '', translation: '' }, text) =>
      translated.write(item, text),
  },
  [SENTENCE]: { items: 'sentences', texts: 'sentenceRichText', ...translated },
  [SYNONYM]: {
    items: 'synonym',
    texts: 'synonymRichText',
    // Only the first meaning of a synonym is shown. Writing puts the new text into that one and
    // keeps it as the sole meaning.
    read: ({ semantics }: SynonymsInfo) => semantics[0]?.semantic,
    // Has no default item, unlike the kinds above: a synonym must exist already, since its word
    // can't be made from the text.
    write: (item: SynonymsInfo, semantic) => ({
      ...item,
      semantics: [{ ...(item.semantics[0] ?? semanticInfo()), semantic }],
    }),
  },
}

export function cardText(type: EnglishWordContentType, text = '', word?: string): RichText {
  return highlightContent(type, createContentRichText(text), word)
}

function textsOf(type: EnglishWordContentType, card: SaveRecord): RichText[] {
  const { items, read } = cardTextKinds[type]
  const texts: (string | undefined)[] = (card[items] ?? []).map(read)
  // A single-text type gives exactly one text even for an empty or missing list, as `texts[0]` is
  // then undefined and becomes an empty text. The other types give one text for each item, so an
  // empty list stays empty.
  return (isSingleText(type) ? [texts[0]] : texts).map((text) => cardText(type, text, card.word))
}

/** The file has plain texts only. */
export function withRichTexts(card: SaveRecord): SaveRecord {
  const types = Object.values(EnglishWordContentType)
  return { ...card, ...Object.fromEntries(types.map((type) => [cardTextKinds[type].texts, textsOf(type, card)])) }
}
