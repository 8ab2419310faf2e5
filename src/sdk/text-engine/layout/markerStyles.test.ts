/*
 * Checks the texts, counting, margins and rotation of list markers. Most cases call one function
 * with plain values; the paragraph numbers need a filled `CharsManager` and `PropertyManager`,
 * because the count walks back over the paragraphs before and reads the property of each.
 */
import { describe, expect, test } from 'vitest'
import { CharsManager } from '../text/CharsManager'
import { PropertyManager } from '../text/PropertyManager'
import { SimpleSegment } from '../text/segments'
import { TextUtil } from '../text/TextUtil'
import type { AutoNumberType, MarkerStyle } from '../values/enums'
import { ParagraphProperty } from '../values/ParagraphProperty'
import {
  GetAutoNumberTypeByChar,
  GetCurrentAutoNumber,
  GetMarkerProperty,
  GetSortedBulletString,
  IsMarkerStringNeedRotation,
  MarkerCharDic,
  UpdateMarginLeftAndIndent,
} from './markerStyles'

// The numbers sit on the edges of each scheme: signs end at 20, so 21 falls back to digits, and 27
// starts the letters again, doubled, as 27 / 26 rounds up to 2.
for (const [type, numbers, texts] of [
  ['CircleNumDbPlain', [1, 20, 21], '① ⑳ 21'],
  ['ArabicParenBoth', [1, 20, 21], '⑴ ⒇ 21'],
  ['RomanUcPeriod', [4, 9, 14, 40, 2024, 3999], 'IV. IX. XIV. XL. MMXXIV. MMMCMXCIX.'],
  ['AlphaLcPeriod', [1, 26, 27, 28], 'a. z. aa. bb.'],
  ['Ea1JpnChsDbPeriod', [1, 20, 105], '一、 二〇、 一〇五、'],
] as [AutoNumberType, number[], string][]) {
  test(`numbers of ${type}`, () =>
    expect(numbers.map((number) => GetSortedBulletString(type, number)).join(' ')).toBe(texts))
}

test('a marker text tells its numbering', () => {
  // Roman is recognised only for a single entry of the digit table, so `XIV.` counts as letters,
  // while `C.` and `d.` are letters by exception.
  const types = ['I.', 'C.', 'XIV.', 'iv.', 'd.', 'b)', '1.', '(3)', '③', '一、', '⑴', '1'].map(GetAutoNumberTypeByChar)
  expect(types).toEqual([
    'RomanUcPeriod',
    'AlphaUcPeriod',
    'AlphaUcPeriod',
    'RomanLcPeriod',
    'AlphaLcPeriod',
    'AlphaLcParenR',
    'ArabicPeriod',
    'ArabicParenBoth',
    'CircleNumDbPlain',
    'Ea1JpnChsDbPeriod',
    null,
    null,
  ])
})

describe('the number of a paragraph', () => {
  const numbersOf = (paragraphs: [text: string, style: MarkerStyle, level?: number][]) => {
    const chars = new CharsManager()
    const properties = new PropertyManager(new ParagraphProperty(), chars)
    // Each text becomes a paragraph of its own through the line break, so the index in the list is
    // also the paragraph's index for its property.
    chars.Replace(new SimpleSegment(0, 0), TextUtil.GetCharsFromText(paragraphs.map(([text]) => text).join('\n')))
    paragraphs.forEach(([, style, level = 0], index) => {
      const property = new ParagraphProperty()
      property.IndentLevel = level
      property.MarkerProperty = GetMarkerProperty(property.DefaultRunProperty, style)
      properties.ParagraphProperties.set(index, properties.GetParagraphPropertyIndex(property))
    })
    return paragraphs.flatMap(([, style], index) =>
      style === 'Decimal' ? GetCurrentAutoNumber(chars, properties, index).ToText() : [],
    )
  }

  // The first and last paragraphs are numbered at level 1, and only the one between varies. The
  // empty one shows 2. itself but is not counted, so the next shows 2. again.
  for (const [what, between, numbers] of [
    ['counts on past an empty paragraph', ['', 'Decimal', 1], ['1.', '2.', '2.']],
    ['counts on past a bullet of its own level', ['x', 'Circle', 1], ['1.', '2.']],
    ['starts again after a bullet of a lower level', ['x', 'Circle', 0], ['1.', '1.']],
  ] as [string, [string, MarkerStyle, number], string[]][]) {
    test(what, () => expect(numbersOf([['a', 'Decimal', 1], between, ['b', 'Decimal', 1]])).toEqual(numbers))
  }
})

test('the margins follow the marker', () => {
  const property = new ParagraphProperty()
  const margins = (['Circle', 'Decimal', 'None'] as const).map((style) => {
    // Has to be copied before the marker changes: the old marker makes the margins start afresh,
    // so the number gives 54 and not 48 + 54.
    const previous = property.Clone()
    property.MarkerProperty = GetMarkerProperty(property.DefaultRunProperty, style)
    UpdateMarginLeftAndIndent(property, previous)
    return [property.MarginLeft, property.Indent]
  })
  expect(margins).toEqual([
    [48, -48],
    [54, -54],
    [0, 0],
  ])
})

test('columns turn some bullets and every number', () => {
  const turned = MarkerCharDic.where(({ value }) => IsMarkerStringNeedRotation(value, true)).select(({ key }) => key)
  // Bullets turn by the sign they show, not by their glyph letter; a text that is no bullet glyph
  // turns in any case.
  expect(turned.toArray()).toEqual(['Box', 'Tick'])
  expect(IsMarkerStringNeedRotation('1.', true)).toBe(true)
})
