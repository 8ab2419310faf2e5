/*
 * Makes the open card of an English word, and the sound that belongs to it, from a dictionary
 * entry. Card and sound agree because the card takes its link from `wordSound`, so that resource
 * has to be in the package too.
 */
import { wordReading } from './demoMedia'
import { findWord } from './dictionary'
import type { PackageResource, PartRecord } from './makePackage'
import { type Box, position } from './slideElements'

/** The sound that comes with a word's card. */
export const wordSound = (word: string): PackageResource => ({
  id: `sound-${word}`,
  bytes: wordReading(word, 'female'),
  extension: '.wav',
})

/**
 * A null in a pair joins as an empty text, and a missing list gives an empty text. With two spaces
 * as gap, `adj.` and `glad` become `adj.  glad`.
 */
const lines = (pairs: (string | null)[][] = [], gap: string) => pairs.map((pair) => pair.join(gap)).join('\r\n')

/** A word of the dictionary with its meaning, phrases, sentences and synonyms. */
export function wordCardElement(word: string, box: Box): PartRecord {
  // The word must be in the dictionary, as unpacking undefined throws.
  const { pronounce, meanings, phrases, sentences = [], synonyms = [] } = findWord(word)!
  return {
    EnglishWordCard: {
      ...position(box),
      Word: word,
      Soundmark: pronounce,
      CurrentContentType: 'Semantic',
      IsCollapsed: 'False',
      PronounceSource: `id://${wordSound(word).id}`,
      Semantics: [{ SemanticInfo: { PartOfSpeech: '', Semantic: lines(meanings, '  ') } }],
      Phrases: [{ PhrasesInfo: { Phrase: '', Translation: lines(phrases, '    ') } }],
      Sentences: sentences.map((sentence) => ({
        SentenceInfo: { Sentence: '', Translation: sentence.join('\r\n') },
      })),
      Synonym: synonyms.map((synonym) => {
        // Synonyms need an entry as well. Their own synonyms aren't followed, so entries that name
        // each other don't loop.
        const found = findWord(synonym)!
        const meaning = { PartOfSpeech: '', Semantic: lines(found.meanings, '') }
        return {
          SynonymsInfo: { Word: synonym, Soundmark: found.pronounce, Semantics: { SemanticInfo: meaning } },
        }
      }),
      ScaleRatio: 1,
    },
  }
}
