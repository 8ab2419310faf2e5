import type { Link } from '../../save-info/links/links'

/** What word cards and vocabulary pages tell about a word. */
export enum EnglishWordContentType {
  SEMANTIC = 'Semantic',
  PHRASE = 'Phrase',
  SENTENCE = 'Sentence',
  SYNONYM = 'Synonym',
}

/** Of these each element has one text, which may be empty. */
export const isSingleText = (type: EnglishWordContentType) =>
  type === EnglishWordContentType.SEMANTIC || type === EnglishWordContentType.PHRASE

const contentTypes: readonly string[] = Object.values(EnglishWordContentType)

/** Files of other programs may name a type that there isn't. */
export const knownContentType = (type: EnglishWordContentType) =>
  contentTypes.includes(type) ? type : EnglishWordContentType.SEMANTIC

export const wordContentTabs = [
  { type: EnglishWordContentType.SEMANTIC, label: '释义' },
  { type: EnglishWordContentType.PHRASE, label: '词组' },
  { type: EnglishWordContentType.SENTENCE, label: '例句' },
  { type: EnglishWordContentType.SYNONYM, label: '近义词' },
] as const

/** Between the entries of one content text. */
export const contentLineBreak = '\r\n'
/** Between a part of speech and its meaning. */
export const semanticSeparator = '  '
/** Between a phrase and its translation. */
export const phraseSeparator = '    '

export const highlightColor = '#30c361'
export const contentTextColor = 'rgb(70,70,70)'

/** A recording of a word; an empty record where there is none. */
export type PronounceSource = Link | { _type?: undefined; url?: undefined }

/** All meanings of a word in one text. */
export interface SemanticInfo {
  _type: 'SemanticInfo'
  semantic: string
  partOfSpeech: string
}

/** The whole sentence, with its translation below, stands in `translation`. */
export interface SentenceInfo {
  _type: 'SentenceInfo'
  sentence: string
  translation: string
}

/** All phrases of a word with their translations stand in `translation`. */
export interface PhrasesInfo {
  _type: 'PhrasesInfo'
  phrase: string
  translation: string
}

export interface Pronunciation {
  pronounceSource?: PronounceSource
  /** The recording's hash and extension. */
  pronounceFileName: string
}

export interface SynonymsInfo extends Pronunciation {
  _type: 'SynonymsInfo'
  word: string
  soundmark: string
  /** One at most. */
  semantics: SemanticInfo[]
}

/** What an element is about: an English word, or a Chinese text to which English words are added. */
export interface ResourcePattern {
  _type: 'ResourcePattern'
  resourcePattern: 'English' | 'Chinese'
  /** The Chinese text. */
  relativeText: string
}

export const defaultResourcePattern: ResourcePattern = {
  _type: 'ResourcePattern',
  resourcePattern: 'English',
  relativeText: '',
}

/** A word out of the dictionary, ready for a card or a page. */
export interface WordCardPayload extends Pronunciation {
  word: string
  /** The phonetic transcription. */
  soundmark: string
  /** Shown first. */
  currentContentType: EnglishWordContentType
  semantics: SemanticInfo[]
  phrases: PhrasesInfo[]
  sentences: SentenceInfo[]
  synonym: SynonymsInfo[]
}

export const semanticInfo = (semantic = '', partOfSpeech = ''): SemanticInfo => ({
  _type: 'SemanticInfo',
  semantic,
  partOfSpeech,
})

/** Parts of speech stand side by side, meanings below each other. */
export function joinMeanings(meanings: readonly SemanticInfo[]): SemanticInfo {
  return semanticInfo(
    meanings.map(({ semantic }) => semantic ?? '').join(contentLineBreak),
    meanings.map(({ partOfSpeech }) => partOfSpeech ?? '').join(''),
  )
}
