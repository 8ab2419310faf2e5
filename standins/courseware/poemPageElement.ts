/*
 * Builds the record of a page for a poem or prose text from lines paired with their translations.
 * The pairs are split into two lists that keep the same order. Each list is then stored both as
 * one joined text and as separate rich texts, once for each editor width.
 */
import type { PartRecord } from './makePackage'
import { brush, position, richText } from './slideElements'

interface Poem {
  id: string
  title: string
  author: string
  dynasty: string
  kind: 'shi' | 'wen'
  /** Each line with its translation. */
  lines: [original: string, translation: string][]
  introduction: string
  authorIntroduction: string
}

/**
 * Colours the translations as well as ThemeBrush, so both change together.
 */
const themeColor = '#FF781222'

/** A page about a classical work, as large as a slide of 1280 x 720 allows. */
export function poemPageElement({ id, title, author, dynasty, kind, lines, ...introductions }: Poem): PartRecord {
  // Gives one editor for each text, in order, so equal positions in the original and translation
  // lists belong to the same line. A text with a line end inside stays in one editor, as two
  // paragraphs.
  const list = (texts: string[], width: number, fontSize: number, color: string) =>
    texts.map((text) => ({
      ClasssiWorksEditorSaveInfo: {
        EditorWidth: width,
        RichText: richText(text, { fontSize, color, fontFamily: 'KaiTi' }),
      },
    }))
  const originals = lines.map(([original]) => original)
  const translations = lines.map(([, translation]) => translation)
  return {
    ClassicalWorkElement: {
      ...position({ id, x: 20, y: 0, width: 1240, height: 650 }),
      IsLocked: 'True',
      Title: title,
      Author: author,
      Dynasty: dynasty,
      Kind: kind,
      Content: originals.join('\n'),
      Translation: translations.join('\n'),
      WorksIntroduction: introductions.introduction,
      AuthorIntroduction: introductions.authorIntroduction,
      ClassicalWorksState: 'OriginalText',
      IsTitleIntroductionShow: 'False',
      IsAnthorIntroductionShow: 'False',
      Audio: 'False',
      Editors: list(originals, 1020, 42, '#FF464646'),
      TranslationOriginalEditors: list(originals, 341, 42, '#FF464646'),
      TranslationExpandEditors: list(translations, 500, 36, themeColor),
      TranslationPackUpEditors: list(translations, 1020, 36, themeColor),
      ThemeBrush: brush(themeColor),
      KeyPointBrush: brush('#FF9B162C'),
      BackgroundId: '6679C2C90E7D420CA068319D1B93E4A0',
    },
  }
}
