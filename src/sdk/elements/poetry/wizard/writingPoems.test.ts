/*
 * Checks the functions behind the wizard's fields without drawing anything: which characters are
 * taken, how clauses and paragraphs are dealt out over rows, and how a finished poem becomes the
 * source of a slide.
 */
import { expect, test } from 'vitest'
import { emptyPoem, toPoemSource } from './NewPoem'
import { joinWithRowAbove, pasteProse, poemLines, removeRow, spreadVerse, startRows, writePart } from './poemRows'
import { linesOf, onlyChinese, punctuate } from './writtenText'
import { testKernel } from '../../../testing/testKernel'

test('only Chinese is taken', () => {
  // The middle dot goes too, as it lies in the Latin range, while the full-width comma stays.
  expect(onlyChinese('a春 1眠🐟，·')).toBe('春眠，')
  expect(linesOf('一。\r\n\nabc\n二')).toEqual(['一。', '二'])
  for (const closed of ['春？', '危乎高哉！', '去；', '去……', '“去。”', ''])
    expect(punctuate(closed, '。')).toBe(closed)
  expect(punctuate('春', '，')).toBe('春，')
})

test('a whole poem spreads over the rows, two clauses each', () => {
  const pasted = writePart(startRows(true), 0, 0, '一，二！三，四。“五？”')
  expect(spreadVerse(pasted)).toEqual([
    ['一，', '二！'],
    ['三，', '四。'],
    ['“五？”', ''],
    ['', ''],
  ])
  // 200 clauses would need 100 rows; they are cut to 50, and no empty row is added behind them.
  expect(spreadVerse(writePart(startRows(true), 0, 0, '一，'.repeat(200)))).toHaveLength(50)
})

test('paragraphs are pasted into an empty row and behind a written one', () => {
  const pasted = pasteProse(startRows(false), 0, ['一', '二', '三'])
  expect(pasted).toEqual([['一'], ['二'], ['三'], [''], ['']])
  // Row 1 holds 二, so the new lines follow it and push 三 down.
  expect(poemLines(pasteProse(pasted, 1, ['四', '五']))).toEqual(['一', '二', '四', '五', '三'])
  expect(poemLines(joinWithRowAbove(pasted, 1))).toEqual(['一二', '三'])
  // The removed row is made up for, as prose keeps at least three.
  expect(removeRow(startRows(false), 0)).toHaveLength(3)
})

test('a line without a translation does not pull up those below it', () => {
  testKernel()
  const rows = pasteProse(startRows(false), 0, ['一', '二', '三'])
  // The missing second translation has to keep its line, here by a filler text.
  const poem = { ...emptyPoem('题'), isVerse: false, rows, translations: ['甲', '', '丙'] }
  expect(toPoemSource(poem)).toMatchObject({
    kind: 'other',
    content: '一\n二\n三',
    translation: '甲\n暂无翻译\n丙',
  })
})
