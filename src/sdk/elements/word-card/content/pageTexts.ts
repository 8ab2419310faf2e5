/*
 * Describes how a vocabulary page keeps its content and translates between those items and plain
 * rich texts. The table pageTextKinds names the list for each content type and how to read and
 * write the text of an item. Reading through readPageText gives the type "RichText" back, and
 * write sets the name under which the text is kept.
 */
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import type { RichText } from '../../../text-layer/RichText'
import { createContentRichText } from './contentTexts'
import { EnglishWordContentType, type Pronunciation } from '../wordContent'

const { SEMANTIC, PHRASE, SENTENCE, SYNONYM } = EnglishWordContentType

/** A rich text that the file keeps under a name of its own. */
export type PageText<Kind extends string = string> = Omit<RichText, '_type'> & { _type: Kind }

export interface PageSentenceInfo {
  _type: 'PageSentenceInfo'
  sentence: PageText<'Sentence'>
}

export interface PageSynonymInfo extends Pronunciation {
  _type: 'PageSynonymInfo'
  word: string
  soundmark: string
  /** One at most. */
  semantics: PageText<'Semantic'>[]
}

export interface PageContent {
  semantics: PageText<'Semantic'>[]
  phrases: PageText<'Phrase'>[]
  sentences: PageSentenceInfo[]
  synonym: PageSynonymInfo[]
}

interface PageTextKind {
  list: keyof PageContent
  /**
   * Undefined when the item has no text, which readPageText turns into an empty one.
   */
  read(item: any): PageText | undefined
  /** The item with another text. */
  write(richText: RichText, item?: SaveRecord): SaveRecord
}

/** Where the texts of each kind are. */
export const pageTextKinds: Record<EnglishWordContentType, PageTextKind> = {
  [SEMANTIC]: { list: 'semantics', read: (text) => text, write: (text) => ({ ...text, _type: 'Semantic' }) },
  [PHRASE]: { list: 'phrases', read: (text) => text, write: (text) => ({ ...text, _type: 'Phrase' }) },
  [SENTENCE]: {
    list: 'sentences',
    read: ({ sentence }: PageSentenceInfo) => sentence,
    // The other fields of the item are kept. Without an item the spread adds nothing, and a new
    // one is made.
    write: (text, item) => ({ ...item, _type: 'PageSentenceInfo', sentence: { ...text, _type: 'Sentence' } }),
  },
  [SYNONYM]: {
    list: 'synonym',
    read: ({ semantics }: PageSynonymInfo) => semantics[0],
    // The list is replaced as a whole, which keeps it at one text. The word, soundmark and
    // recording come from the item.
    write: (text, item) => ({ ...item, _type: 'PageSynonymInfo', semantics: [{ ...text, _type: 'Semantic' }] }),
  },
}

/** An item without a text has an empty one. */
export function readPageText(type: EnglishWordContentType, item: unknown): RichText {
  const text = pageTextKinds[type].read(item)
  return text ? { ...text, _type: 'RichText' } : createContentRichText()
}
