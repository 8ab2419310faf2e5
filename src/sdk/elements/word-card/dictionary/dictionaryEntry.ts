/*
 * Turns replies of the dictionary into entries for the dialog, and entries into payloads for cards
 * and pages. An entry passes through three steps: readEntry parses the lists of a search result,
 * completeEntry requests synonyms and recordings, and toWordCardPayload puts everything into the
 * form that is kept. A payload made before the second step has no synonyms. Words the dictionary
 * lacks start from unknownWord and can take the same way.
 */
import {
  contentLineBreak,
  EnglishWordContentType,
  joinMeanings,
  phraseSeparator,
  semanticInfo,
  semanticSeparator,
  type Pronunciation,
  type SynonymsInfo,
  type WordCardPayload,
} from '../wordContent'
import { englishDictionaryApi, entriesOf, type DictionaryWordEntry, type ExactWordEntry } from './englishDictionaryApi'
import { pronunciation, resolvePronounceSources } from './pronounceSources'

export interface Definition {
  /** The dictionary doesn't have it for every word. */
  partOfSpeech: string | null
  semantic: string
}

export interface SynonymEntry extends Partial<Pronunciation> {
  word: string
  pronounce: string
  fileKey: string
  semantics: Definition[]
}

/** A word as the dialog shows it. Recordings and synonyms come when it is completed. */
export interface DictionaryEntry extends Partial<Pronunciation> {
  /** Missing for a word that the dictionary doesn't have. */
  id?: string
  word: string
  pronounce: string
  fileKey: string
  semantic: Definition[]
  phrase: { phrase: string; translation: string }[]
  sentence: { sentence: string; translation: string }[]
  synonymWords: string[]
  synonym: SynonymEntry[]
}

/**
 * With no id, the dialog shows its notice in place of results. The empty lists let the other
 * functions work without special cases.
 */
export const unknownWord = (word: string): DictionaryEntry => ({
  word,
  pronounce: '',
  fileKey: '',
  semantic: [],
  phrase: [],
  sentence: [],
  synonymWords: [],
  synonym: [],
})

/** The dictionary writes the names of fields with a capital. */
function readList<Item>(json?: string): Item[] {
  // JSON.parse calls this for nested values first, so objects are renamed at every depth:
  // {"Synonyms": ["glad"]} becomes {synonyms: ["glad"]}. Arrays are passed on, as
  // Object.fromEntries would make plain objects of them.
  const withSmallNames = (_: string, value: unknown) =>
    value && typeof value === 'object' && !Array.isArray(value)
      ? Object.fromEntries(Object.entries(value).map(([name, field]) => [name[0].toLowerCase() + name.slice(1), field]))
      : value
  try {
    // A missing or empty field counts as an empty list.
    const list = JSON.parse(json || '[]', withSmallNames)
    // Valid JSON need not be a list; null, for one, would break the callers that map over the
    // result.
    return Array.isArray(list) ? list : []
  } catch {
    // One broken field takes nothing from the others.
    return []
  }
}

export function readEntry(entry: DictionaryWordEntry): DictionaryEntry {
  // Here synonym is still JSON text. Only its words are read now, into synonymWords, and the
  // synonym list of the entry stays empty until completeEntry.
  const { id, word, pronounce, fileKey, semantic, phrase, sentence, synonym } = entry
  return {
    id,
    word,
    pronounce,
    fileKey,
    semantic: readList(semantic),
    phrase: readList(phrase),
    sentence: readList(sentence),
    synonymWords: readList<{ synonyms?: string[] }>(synonym).flatMap(({ synonyms = [] }) => synonyms),
    synonym: [],
  }
}

async function lookUpSynonyms(words: string[]): Promise<ExactWordEntry[]> {
  // No words means no request. A failed request gives an empty list, so the entry is completed
  // without synonyms.
  return words.length > 0 ? (entriesOf(await englishDictionaryApi.preciseSearchWords(words)) ?? []) : []
}

/** Adds what takes further requests: the synonyms and all recordings. */
export async function completeEntry(entry: DictionaryEntry): Promise<DictionaryEntry> {
  // Has to come before the recordings, because the file keys of the synonyms are first known from
  // this reply.
  const synonyms = await lookUpSynonyms(entry.synonymWords)
  // Words without a recording have an empty key, which is left out of the request. One call covers
  // the synonyms and the word itself.
  const fileKeys = [...synonyms, entry].map(({ fileKey }) => fileKey).filter(Boolean)
  const sources = await resolvePronounceSources(fileKeys)
  const synonym = synonyms.map(({ word, pronounce, fileKey, semantic }) => ({
    word,
    pronounce,
    fileKey,
    semantics: readList<Definition>(semantic),
    ...pronunciation(sources.get(fileKey)),
  }))
  // The entry passed in isn't changed; the result is a copy with the additions.
  return { ...entry, synonym, ...pronunciation(sources.get(entry.fileKey)) }
}

/**
 * A part of speech that is null or empty is dropped together with the separator, so the meaning
 * stands alone.
 */
export const definitionLine = ({ partOfSpeech, semantic }: Definition) =>
  [partOfSpeech, semantic].filter(Boolean).join(semanticSeparator)

const lines = (texts: string[]) => texts.join(contentLineBreak)

/** The word in the form in which cards and pages keep it. */
export function toWordCardPayload(entry: DictionaryEntry, currentContentType: EnglishWordContentType): WordCardPayload {
  // All definitions become one text with a line each, and so do all phrases, in the translation of
  // a single item. Sentences keep an item each, with the English on the first line and the
  // translation on the second.
  const { word, pronounce, pronounceSource, semantic, phrase, sentence, synonym } = entry
  return {
    word,
    soundmark: pronounce,
    ...pronunciation(pronounceSource),
    currentContentType,
    semantics: [semanticInfo(lines(semantic.map(definitionLine)))],
    phrases: [
      {
        _type: 'PhrasesInfo',
        phrase: '',
        translation: lines(phrase.map((item) => `${item.phrase}${phraseSeparator}${item.translation}`)),
      },
    ],
    sentences: sentence.map((item) => ({
      _type: 'SentenceInfo',
      sentence: '',
      translation: lines([item.sentence, item.translation]).replaceAll('"', ''),
    })),
    synonym: synonym.map(toSynonymsInfo),
  }
}

function toSynonymsInfo({ word, pronounce, pronounceSource, semantics }: SynonymEntry): SynonymsInfo {
  // The part of speech is written without a separator: "adj." and "高兴的" give "adj.高兴的". Null
  // becomes an empty string, since a template would print the word null.
  const meanings = semantics.map(({ partOfSpeech, semantic }) =>
    semanticInfo(`${partOfSpeech ?? ''}${semantic}`, partOfSpeech ?? ''),
  )
  // The meanings are joined into one, so a synonym has a single item in its semantics.
  return {
    _type: 'SynonymsInfo',
    word,
    soundmark: pronounce,
    ...pronunciation(pronounceSource),
    semantics: [joinMeanings(meanings)],
  }
}
