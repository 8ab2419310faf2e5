import type { PoemSource } from '../records/classicalWorkElementCreator'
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

/** Lines without a translation say so; an empty one would pull up those below it. */
export function toPoemSource({ isVerse, rows, translations, ...poem }: NewPoem): PoemSource {
  return {
    ...poem,
    kind: isVerse ? 'shi' : 'other',
    wiki: encyclopediaAddress(poem.title),
    content: poemLines(rows).join('\n'),
    translation: translations.some(Boolean) ? translations.map((line) => line || '暂无翻译').join('\n') : '',
  }
}
