/*
 * Runs the text measuring code against fake measurers that return fixed widths, so each expected
 * number follows from the metric tables and not from the machine's fonts. The cases share two
 * helpers: one fills a RunProperty with a few fields, the other measures a text with it and
 * reports which font was asked for. The last case carries measured chars on through the pool that
 * turns them for columns.
 */
import { expect, test } from 'vitest'
import { CharsManager } from '../text/CharsManager'
import { SimpleSegment } from '../text/segments'
import { TextUtil } from '../text/TextUtil'
import { RunProperty } from '../values/RunProperty'
import { CharCacheInfoPool } from './CharCacheInfoPool'
import { cssFontFamily } from './cssFontFamily'
import { VirtualLayer } from './VirtualLayer'

function runProperty(fields: Partial<RunProperty>) {
  return Object.assign(new RunProperty(), fields)
}

function measureIn(fields: Partial<RunProperty>, text = 'a', ascent = 0) {
  const fonts: string[] = []
  const measurer = {
    minimumFontSize: 12,
    // The comma expression records the requested font and then yields the measurement, so the
    // first entry shows what the canvas would be asked for.
    measure: (font: string) => (fonts.push(font), { width: 20, ascent, right: 23 }),
  }
  return { ...VirtualLayer.getOrBuildCharEx(runProperty(fields), text, measurer), font: fonts[0] }
}

// A word that starts with a digit is no CSS name, so "93" and "20" force quotes around the whole
// family; a quote inside a name gets a backslash.
for (const [families, expected] of [
  ['Arial,微软雅黑,Times New Roman', 'Arial,微软雅黑,Times New Roman'],
  ['Bauhaus 93,Arial', '"Bauhaus 93",Arial'],
  ['Modern No. 20', '"Modern No. 20"'],
  ['"Quoted 1"', '"Quoted 1"'],
  ['a"b', '"a\\"b"'],
]) {
  test(`CSS can read the family list ${families}`, () => expect(cssFontFamily(families)).toBe(expected))
}

test('every char is measured in italic, with the height of its first family', () => {
  const measured = measureIn({ FontFamily: 'Arial,SimSun', FontSize: 40, FontWeight: 'Bold' }, 'a', 36)
  expect(measured).toMatchObject({ font: 'italic bold 40px Arial,SimSun', Width: 20, ItalicWidth: 23, Baseline: 36 })
  // Arial's ratio is (1854 + 434 + 67) / 2048 = 1.14990234375, times 40 gives 45.99609375; taking
  // away the ascent of 36 leaves the top line below.
  expect(measured.Height).toBe(45.99609375)
  expect(measured.TopLine).toBe(9.99609375)
})

// Both samples, 一 and 日, get measured either way. At 40 they match the font size and 一 stands for
// both chars, which makes 2 texts; at 30 日 is 10 off, so 春 and 眠 follow, which makes 4.
for (const [what, narrowWidth, expected] of [
  ['fill a square, so one is measured for all', 40, 2],
  ['are measured one by one in a font where they differ', 30, 4],
] as const) {
  test(`ideographs ${what}`, () => {
    const measured = new Set<string>()
    const measurer = {
      minimumFontSize: 1,
      measure: (_font: string, text: string) => (measured.add(text), { width: text === '日' ? narrowWidth : 40 }),
    }
    for (const text of '春眠') VirtualLayer.getOrBuildCharEx(runProperty({ FontSize: 40 }), text, measurer)
    expect(measured.size).toBe(expected)
  })
}

test('without a measured ascent the metric table gives the baseline', () => {
  const run = { FontFamily: 'Arial', FontSize: 40 }
  expect(measureIn(run).Baseline).toBe(TextUtil.GetFontBaseline(runProperty(run)))
})

test('a font smaller than the page draws is measured at the smallest size', () =>
  expect(measureIn({ FontFamily: 'Arial', FontSize: 5 }).font).toBe('italic 12px Arial'))

test('a tab is four font sizes wide', () =>
  expect(measureIn({ FontSize: 40 }, '\t')).toMatchObject({ Width: 160, ItalicWidth: 160 }))

test('columns turn measured chars without measuring again', () => {
  const chars = new CharsManager()
  chars.Replace(new SimpleSegment(0, 0), TextUtil.GetCharsFromText('a你'))
  const pool = new CharCacheInfoPool()
  pool.InsertRangeCharCacheInfos(0, pool.CreateCharCacheInfos(2))
  chars.Chars.forEach((char, index) => {
    const measurer = { minimumFontSize: 1, measure: () => ({ width: 20 }) }
    const charInfo = VirtualLayer.BuildCharInfoEx(runProperty({ FontFamily: 'Arial' }), char as never, measurer)
    pool.UpdateRangeCharCacheInfo(index, charInfo)
  })
  const sizes = () =>
    pool
      .GetCharCacheInfos()
      .toArray()
      .map(({ Size, IsNeedRotation }) => [Size.Width, Size.Height, IsNeedRotation])

  // In columns width and height change places, and of the two chars the Latin one alone needs
  // rotation. The second call must bring back the 20 by 45.99609375 of the start.
  pool.CorrectCharInfos(chars, 'Vertical', 'Horizontal')
  expect(sizes()).toEqual([
    [45.99609375, 20, true],
    [45.99609375, 20, false],
  ])
  pool.CorrectCharInfos(chars, 'Horizontal', 'Vertical')
  expect(sizes()).toEqual([
    [20, 45.99609375, false],
    [20, 45.99609375, false],
  ])
})
