/*
 * Pins down the text helpers of activities: title sizes and decoding, formulas put into a text and
 * read back, and the display of times.
 */
import { expect, test } from 'vitest'
import {
  activityTitleFontSize,
  createActivityTitleRichText,
  createFormulaRichText,
  formatActivityTime,
  getFormulaOfTextLines,
} from './activityText'

test('longer titles have smaller letters, and character references are read', () => {
  expect([9, 10, 13, 15].map(activityTitleFontSize)).toEqual([40, 32, 26, 20])
  // The size goes by the text before decoding: its 10 characters give 32, while the 6 that remain
  // would give 40.
  const { text, textLines } = createActivityTitleRichText('a&amp;b<i>')
  expect(text).toBe('a&b<i>')
  expect(textLines[0].textRuns[0]).toMatchObject({ fontSize: 32, fontWeight: 'Bold' })
})

test('a formula comes back out of its text', () => {
  const formula = { mathFormula: '<math/>', color: 'rgb(1, 2, 3)' }
  expect(getFormulaOfTextLines(createFormulaRichText(formula).textLines)).toEqual(formula)
  expect(getFormulaOfTextLines(createFormulaRichText({ text: 'a' }).textLines)).toEqual({})
})

test('times have two digits for minutes and seconds', () => {
  // 59,500 ms round up to a full minute, 100 minutes show as 00, and negative times count as zero.
  const times = [undefined, 65_000, 59_500, 6_000_000, -1].map(formatActivityTime)
  expect(times).toEqual(['00 : 00', '01 : 05', '01 : 00', '00 : 00', '00 : 00'])
})
