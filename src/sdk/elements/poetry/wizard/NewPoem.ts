import { noTranslation, type PoemSource } from '../records/classicalWorkElementCreator'
import { encyclopediaAddress } from '../works/encyclopediaAddress'
import { poemLines, startRows, type PoemRows } from './poemRows'

/** A poem while the teacher writes it. */
export interface NewPoem {
  title: string
  author: string
  dynasty: string
  isVerse: boolean
  worksIntroduction: string
  authorIntroduction: string
  rows: PoemRows
  /** Beside the lines of the original. There may be more. */
  translations: readonly string[]
}

export const emptyPoem = (title: string): NewPoem => ({
  title,
  author: '',
  dynasty: '',
  isVerse: true,
  worksIntroduction: '',
  authorIntroduction: '',
  rows: startRows(true),
  translations: [],
})

/** One for each line, and those that are more. */
export function translationsOf({ rows, translations }: NewPoem): string[] {
  const length = Math.max(poemLines(rows).length, translations.length)
  return Array.from({ length }, (_, index) => translations[index] ?? '')
}

/** Lines without a translation say so; an empty one would pull up those below it. */
export function toPoemSource({ isVerse, rows, translations, ...poem }: NewPoem): PoemSource {
  return {
    ...poem,
    kind: isVerse ? 'shi' : 'other',
    wiki: encyclopediaAddress(poem.title),
    content: poemLines(rows).join('\n'),
    translation: translations.some(Boolean) ? translations.map((line) => line || noTranslation).join('\n') : '',
  }
}
