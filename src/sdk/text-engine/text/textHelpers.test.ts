/*
 * Checks the text helpers that turn strings into chars, find newlines, judge rotation and input,
 * and measure fonts. `texts` reads a list of chars back as strings, so an expected value shows
 * where one char ends and the next begins. A table of named cases drives the splitting tests, one
 * test per row. The font tests compare exact numbers, and the measuring one sets the smallest font
 * size before it reads any height.
 */
import { expect, test } from 'vitest'
import { FontFallback, type ClassifiedFontFamiliesInfo } from '../fonts/FontFallbackResolver'
import { LineSpaceHelper } from '../fonts/LineSpaceHelper'
import { List } from '../values/collections'
import { ExtensionChar, TextChar } from './chars'
import { PreHandleNewLine, TextUtil } from './TextUtil'

const texts = (chars: List<{ ToText(): string }>) => chars.toArray().map((char) => char.ToText())

for (const [what, text, expected] of [
  [
    'any newline is a pair',
    'a\rb\nc\r\n\r\r',
    ['a', '\r', '\n', 'b', '\r', '\n', 'c', '\r', '\n', '\r', '\n', '\r', '\n'],
  ],
  ['an emoji is one char, its selector another', '😀\uFE0F', ['😀', '\uFE0F']],
  ['a sign and its selector are one char', '\u231A\uFE0F', ['\u231A\uFE0F']],
  ['half a pair stands alone', '\uD83Da', ['\uD83D', 'a']],
] as const) {
  // The row's name becomes the test's name, so a failure points at the splitting rule that broke.
  test(what, () => expect(texts(TextUtil.GetCharsFromText(text))).toEqual(expected))
}

test('newlines among chars become pairs, and embedded elements pass', () => {
  const [cr, lf, element] = [new TextChar('\r'), new TextChar('\n'), new ExtensionChar()]
  // Five chars go in and seven come out: the first pair is kept, while LF followed by CR counts as
  // two newlines and each is completed.
  const handled = PreHandleNewLine(new List([cr, lf, element, new TextChar('\n'), new TextChar('\r')]))
  expect(texts(handled).join('')).toBe('\r\n\uFFFD\r\n\r\n')
  expect(handled.toArray().slice(0, 3)).toEqual([cr, lf, element])
})

test('the next delimiter is a pair or a single char', () => {
  const next = (chars: string[], offset: number) => {
    const { StartOffset, Length } = TextUtil.NextNewParagraph(new List(chars.map((text) => new TextChar(text))), offset)
    return [StartOffset, Length]
  }
  expect(next(['a', '\r', '\n', 'b'], 0)).toEqual([1, 2])
  expect(next(['a', '\n', 'b'], 0)).toEqual([1, 1])
  // An offset equal to the text length is allowed. It finds nothing, and the length 0 tells that
  // apart from a found delimiter.
  expect(next(['a', '\n', 'b'], 3)).toEqual([0, 0])
  expect(() => next(['a'], 2)).toThrow('offset cannot larger than TextLength.')
})

test('columns turn Latin text and brackets, and leave ideographs upright', () => {
  const turned = [...'A7（—中。，'].filter((char) => TextUtil.NeedRotation(char))
  expect(turned.join('')).toBe('A7（—')
  expect([...'①Ⅻ•'].filter((char) => TextUtil.IsMarkerStringNeedRotation(char)).join('')).toBe('①Ⅻ')
})

test('input is accepted only when the expression matches all of it', () => {
  // No single match of this expression covers '123', yet the text passes. Empty input is accepted
  // too.
  expect(['123', '12a', ''].map((text) => TextUtil.IsValidInputByRegexString(/\d/g, text))).toEqual([true, false, true])
})

test('heights come from the metrics of a font, whether it is installed or not', () => {
  // Of the page: earlier tests may have measured in one with another limit.
  TextUtil.setMinimumFontSize(12)
  const measure = (FontFamily: string, FontSize: number) => [
    TextUtil.GetTextCharHeight({ FontFamily, FontSize }),
    TextUtil.GetFontBaseline({ FontFamily, FontSize }),
  ]
  expect(measure('Microsoft YaHei', 40)).toEqual([52.79296875, 42.32421875])
  expect(measure('Arial,Times New Roman', 20)).toEqual([22.998046875, 18.4326171875])
  // The case of the name matters: at the ratio of the row above, size 100 would give about 114.99,
  // not 118.
  expect(measure('arial', 100)).toEqual([118, 105.810546875])
  // Size 10 lies under the minimum of 12 set above, so both measure alike.
  expect(measure('Arial', 10)).toEqual(measure('Arial', 12))
})

test('line spacing is a tenth of the char height for each step', () => {
  const run = { FontFamily: '', FontSize: 40 }
  expect(LineSpaceHelper.CalcRenderLineSpace(run, 2)).toBeCloseTo(4.599609375)
  // The size passed in includes the char itself: two heights are one height plus ten tenths, and
  // step 1 adds nothing, hence 11.
  expect(LineSpaceHelper.GetRenderLineSpaceUnit('Arial', 40, 2 * 45.99609375)).toBeCloseTo(11)
})

test('a family is drawn with those that stand in for it', () => {
  const info: ClassifiedFontFamiliesInfo = {
    classifiedFontFamilies: {
      sans_serif: [['微软雅黑', 'Microsoft YaHei'], ['楷体', 'KaiTi'], 'Arial'],
      serif: ['Times New Roman'],
      mono: ['Courier New'],
    },
    fallbackRules: {
      sans_serif: 'Arial',
      serif: 'Times New Roman',
      mono: 'Courier New,Courier,Arial',
      custom: [
        ['KaiTi', '楷体', 'STKaiti'],
        ['Simsun', 'Times New Roman'],
      ],
    },
  }
  const fonts = new FontFallback()
  expect(fonts.getRenderFontFamilyRules('微软雅黑')).toBe('微软雅黑,Arial')

  fonts.setAllClassifiedFontFamilies(info)
  // A later call without rules must leave the earlier ones in force, as the custom groups below
  // still apply.
  fonts.setAllClassifiedFontFamilies({ ...info, fallbackRules: undefined })
  const families = ['微软雅黑', 'Arial', 'Courier New', 'Times New Roman', '楷体', 'Unknown']
  expect(families.map((family) => fonts.getRenderFontFamilyRules(family))).toEqual([
    'Microsoft YaHei,Arial',
    'Arial',
    'Courier New',
    'Times New Roman,Simsun',
    'KaiTi,楷体,STKaiti',
    'Unknown,Arial',
  ])
})
