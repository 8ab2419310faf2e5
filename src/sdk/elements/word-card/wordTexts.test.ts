import { expect, test } from 'vitest'
import type { ColorBrush } from '../../model/brushes'
import { wordCardPlace } from './card/englishWordCardCreator'
import { createContentRichText, highlightContent } from './content/contentTexts'
import { EnglishWordContentType, highlightColor } from './wordContent'

const { PHRASE, SENTENCE } = EnglishWordContentType

/** Bold text between stars, highlighted text in brackets. */
const looks = (type: EnglishWordContentType, text: string, word?: string) =>
  highlightContent(type, createContentRichText(text), word)
    .textLines.flatMap(({ textRuns }) => textRuns)
    .map((run) => {
      const isHighlighted = (run.foreground as ColorBrush).color === highlightColor
      const marked = isHighlighted ? `[${run.text}]` : run.text
      return run.fontWeight === 'Bold' ? `*${marked}*` : marked
    })
    .join('')

for (const [what, type, text, expected] of [
  ['phrases before their translations', PHRASE, 'be happy    开心\r\nhappy', '*[be happy]*    开心\r\n*[happy]*'],
  [
    'the word in a sentence, in any case',
    SENTENCE,
    'Happy? So happy!\r\n(happy)',
    '*[Happy]**? So **[happy]**!\r\n*(happy)',
  ],
  ['an empty sentence', SENTENCE, '', ''],
] as const)
  test(`marks ${what}`, () => expect(looks(type, text, 'happy')).toBe(expected))

for (const [count, slideWidth, x, y] of [
  [0, 1280, 96, 72],
  [1, 1280, 96, 147],
  [5, 1280, 221, 72],
  [29, 1280, 721, 372],
  [30, 1280, 96, 72],
  [5, 500, 96, 72],
])
  test(`card ${count + 1} on a slide ${slideWidth} wide`, () =>
    expect(wordCardPlace(count, slideWidth)).toEqual({ x, y }))
