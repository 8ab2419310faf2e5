import type { HttpUri } from '../../save-info/links/links'

/** A recording of a syllable in one tone, or of an initial. */
export interface Pronounce {
  _type: 'Pronounce'
  /** With the number of the tone ("lü3"), or a lone initial. */
  name: string
  /** With the tone's mark ("lǚ"), or a lone initial. */
  toneName: string
  source: HttpUri
}

/** The marks of tones 1 to 4, each to be combined with the vowel before it. */
const toneMarks = ['\u0304', '\u0301', '\u030C', '\u0300']
const toneMark = /[\u0304\u0301\u030C\u0300]/g

const vowelsByPriority = ['a', 'o', 'e', 'i', 'u', 'ü']

const initial = '[bpmfdtnlgkhjqxrzcsyw]|[zcs]h'
const finals =
  'a o e i u ü ai ei ui ao ou iu ie üe er an en in un ün ang eng ing ong ia iao ian iang iong ua uai uo ue uan uang'
const syllable = new RegExp(`^(${initial})?(${finals.replaceAll(' ', '|')})$`)

/** Also true for what sounds like a syllable but isn't one, such as "fong". */
export const isSyllable = (word: string) => syllable.test(stripToneMarks(word))

export const hasToneMark = (text: string) => stripToneMarks(text) !== text

export function stripToneMarks(text: string): string {
  return text.normalize('NFD').replace(toneMark, '').normalize('NFC')
}

/** On keyboards and in files "v" stands for "ü". */
export const fromTyped = (text: string) => text.replaceAll('v', 'ü')
export const toTyped = (text: string) => text.replaceAll('ü', 'v')

/**
 * Writes a syllable with a mark in place of the number of its tone: "hao3" becomes "hǎo". 0 is the neutral tone.
 * Nothing for what can't bear the tone; texts without a number stay as they are.
 */
export function applyToneNumber(text: string): string | undefined {
  const [, typed, digit] = /([a-zü]+)(\d)/i.exec(text) ?? []
  if (!typed) return text
  const letters = fromTyped(typed)
  const tone = Number(digit)
  if (tone === 0) return letters
  const vowel = markedVowel(letters)
  if (vowel === undefined || tone > toneMarks.length) return undefined
  return letters.replace(vowel, vowel + toneMarks[tone - 1]).normalize('NFC')
}

/** Of "iu" and "ui" the second vowel bears the mark, otherwise the one that is spoken with the mouth widest open. */
function markedVowel(letters: string): string | undefined {
  const [pair] = /iu|ui/.exec(letters) ?? []
  return pair?.[1] ?? vowelsByPriority.find((vowel) => letters.includes(vowel))
}

/** "lǚ" becomes "lü3"; a text without a mark stays as it is. */
export function toNumbered(word: string): string {
  const [mark] = word.normalize('NFD').match(toneMark) ?? []
  return mark ? stripToneMarks(word) + (toneMarks.indexOf(mark) + 1) : word
}
