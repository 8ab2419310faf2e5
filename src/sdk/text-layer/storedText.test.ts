/*
 * Checks the conversions between the stored form of a text and the form the engine loads, and the
 * creation of stored texts from plain ones. A richly formatted run serves as the sample for a
 * round trip, once as the text of a paragraph and once, emptied, as its default run. Further tests
 * send single runs with unusual values one way only, and picture fills both ways.
 */
import { describe, expect, test } from 'vitest'
import { testKernel } from '../testing/testKernel'
import { generateRichText } from './generateRichText'
import { generateRichTextSaveInfo, generateTextRunSaveInfo } from './generateRichTextSaveInfo'
import type { RichText, TextGradient, TextRun } from './RichText'
import { richTextSaveInfoCreator, SizeToContentForText } from './richTextSaveInfoCreator'

/**
 * `as const` keeps `_type` a literal type; widened to string, the result wouldn't fit the fields
 * that ask for a certain brush.
 */
const color = (text: string) => ({ _type: 'ColorBrush', color: text }) as const
const gradient: TextGradient = {
  _type: 'LinearGradientBrush',
  startPoint: { _type: 'Point', x: 0.5, y: 0 },
  endPoint: { _type: 'Point', x: 0.5, y: 1 },
  gradientStops: [{ _type: 'GradientStop', color: '#ff0000', offset: 0.5 }],
}

/**
 * Has a link, an underline brush and a dash style, so that the keys which `toTextRun` writes only
 * when there is a value are covered too.
 */
const decorated: TextRun = {
  _type: 'TextRun',
  text: 'one',
  background: color('#333333'),
  fontFamily: { _type: 'FontFamily', source: 'Arial' },
  fontSize: 24,
  fontStyle: 'Italic',
  fontVariants: 'Subscript',
  fontWeight: 'Bold',
  foreground: gradient,
  opacity: 0.5,
  decoration: 'Underline',
  hyerlink: 'https://example.com',
  underlineBrush: color('rgb(1, 2, 3)'),
  dashStyle: { _type: 'DashStyle', dashes: [1, 2], offset: 3 },
  textEffects: [
    { _type: 'TextFill', fillBrush: gradient },
    { _type: 'TextShadow', blur: 1, direction: 2, distance: 3, opacity: 0.4, brush: color('red') },
    { _type: 'TextFrame', frameBrush: color('red'), frameOpacity: 0.5, frameThinkness: 2 },
    { _type: 'TextHalo', color: 'blue', opacity: 0.6, weight: 7 },
    { _type: 'TextPerspective', angle: 1, blur: 2, depth: 0.3, opacity: 0.4, brush: color('red') },
    { _type: 'TextReflection', depth: 0.1, distance: 2, opacity: 0.3 },
  ],
}

test('what the engine can draw survives the way into it and back', () => {
  // Outside edit mode, `toTextRun` adds `isHyperlinkHit` to a run with a link, and the sample has
  // no such field.
  testKernel({ config: { editMode: 'edit' } })
  // Fields that the way back fills by itself must already have that value here: `direction` comes
  // back as 'LeftToRight' whatever was stored.
  const text: RichText = {
    _type: 'RichText',
    arrangingType: 'Vertical',
    sizeToContent: 'Height',
    verticalTextAlignment: 'Center',
    text: 'one',
    textLines: [
      {
        _type: 'TextLine',
        direction: 'LeftToRight',
        defaultRunProperty: { ...decorated, text: '' },
        fixedLineSpacing: 0,
        indent: 5,
        indentLevel: 1,
        indentType: 'Hanging',
        lineSpacing: 4,
        lines: [{ _type: 'LineProperty', startOffset: 0, length: 3 }],
        marginLeft: 6,
        spaceAfter: 7,
        spaceBefore: 8,
        textAlignment: 'Right',
        textMarker: 'Decimal',
        textMarkerStyle: {
          _type: 'TextMarker',
          char: '',
          fontFamily: { _type: 'FontFamily', source: 'Wingdings' },
          autoNumber: { _type: 'AutoNumber', autoNumberType: 'ArabicPeriod', startAt: 2 },
        },
        textRuns: [decorated],
      },
    ],
  }
  // `toEqual` takes a key that holds undefined as absent, so only values that were lost, added or
  // changed make this fail.
  expect(generateRichText(generateRichTextSaveInfo(text))).toEqual(text)
})

describe('a run reaches the engine', () => {
  // Each row lists just the fields it is about, as `toMatchObject` ignores the others. Arrays must
  // still agree in length: in the last row two effects go in and one is expected, so the unknown
  // 'Glitter' has to be dropped without taking the link or the fill with it. `as never` lets in
  // values that the types forbid.
  const cases: [what: string, run: Partial<TextRun>, expected: object][] = [
    ['with plain spaces', { text: 'a\u00a0b' }, { text: 'a b' }],
    [
      'with a colour that CSS knows',
      { foreground: color('#ff000080') },
      { foreground: { Color: 'rgba(255, 0, 0, 0.50)' } },
    ],
    ['whose text is a number', { text: 5 as never }, { text: '5' }],
    ['that is null', null as never, { text: '' }],
    ['without a variant that is not drawn', { fontVariants: 'Ruby' as never }, { fontVariants: 'Normal' }],
    ['underlined the old way', { underline: 'Underline' } as Partial<TextRun>, { underline: 'Underline' }],
    [
      'with its link, whatever its effects are',
      {
        hyerlink: 'a',
        textEffects: [{ _type: 'TextFill', fillBrush: { _type: 'LinearGradientBrush' } }, { _type: 'Glitter' }],
      },
      { hyperlink: 'a', textEffects: [{ type: 'Fill' }] },
    ],
  ]
  for (const [what, run, expected] of cases)
    test(what, () => expect(generateTextRunSaveInfo(run)).toMatchObject(expected))
})

test('letters filled with a built-in picture name it as other clients do', () => {
  const url = 'pack://application:,,,/Vellorax.Resources;component/Resources/ArtText/Material/material3.png'
  // Gives the fill to the only run of a new text, sends the text into the engine's form and back,
  // and answers the `source` that arrives. The text can't be empty, since a paragraph without text
  // gets no run.
  const fillOf = (source: object) => {
    const textEffects = [{ _type: 'TextFill', fillBrush: { _type: 'ImageBrush', source } }]
    const richText = richTextSaveInfoCreator({ text: 'a' })
    richText.textLines[0].textRuns[0].textEffects = textEffects
    return generateRichText(generateRichTextSaveInfo(richText)).textLines[0].textRuns[0].textEffects![0].fillBrush
      .source
  }
  // The kind of address has to survive along with the address itself: `AppUri` and `HttpUri` each
  // come back as they went in.
  expect(fillOf({ _type: 'AppUri', url })).toEqual({ _type: 'AppUri', url })
  expect(fillOf({ _type: 'HttpUri', url: 'https://a/b.png' })).toEqual({ _type: 'HttpUri', url: 'https://a/b.png' })
})

test('a new text has a paragraph for each line, also for line ends that were written out', () => {
  // The first line end is a real line feed, the second a backslash followed by the letter n.
  const text = 'a\nb\\nc'
  const richText = richTextSaveInfoCreator({ text, align: 2, sizeToContent: SizeToContentForText.WidthAndHeight })
  expect(richText).toMatchObject({ text, sizeToContent: 'WidthAndHeight' })
  // Both kinds of line end turn into `\r\n` in the runs, and the last paragraph gets none, while
  // the record's own `text` stays as it was given.
  expect(richText.textLines.map(({ textRuns }) => textRuns[0].text)).toEqual(['a\r\n', 'b\r\n', 'c'])
  // The 2 given as `align` is the place of 'Center' in `horizontalAlignMap`.
  expect(richText.textLines[0].textAlignment).toBe('Center')
})
