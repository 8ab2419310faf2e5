/*
 * Checks the editing functions on plain data, without a page. Cells are given as a string with a
 * space for an empty one; written makes cells and a cursor of it, and show turns the cells back
 * into a string. Each row of the table becomes a test that compares both cells and cursor after
 * one edit.
 */
import { expect, test } from 'vitest'
import type { HanziInfo } from '../records/HanziInfo'
import {
  cursorToLeft,
  cursorToRight,
  handleBackspace,
  handleSpace,
  insertHanzi,
  roomFor,
  type HanziCursor,
  type Writing,
} from './writing'

const cell = (hanzi: string): HanziInfo => ({ _type: 'HanziInfo', hanzi: hanzi.trim(), pinyinList: [] })

/** Cells with the caret among them: "一|二 " has it after the first of three cells, the last of which is empty. */
function written(text: string): Writing {
  // In "| 二" nothing precedes the bar, so the cursor is [0, 0]. A bar behind a character always
  // means after it, so rows that need the caret at the front of the next cell set the cursor
  // themselves.
  const before = text.split('|')[0].length
  const cells = [...text.replace('|', '')].map(cell)
  return { cells, cursor: cells[before - 1]?.hanzi ? [before - 1, 1] : [before, 0] }
}
const show = ({ cells }: Writing) => cells.map(({ hanzi }) => hanzi || ' ').join('')

// In the first row the insertion starts at cell 1, three characters replace two empty cells, and
// the caret lands on cell 1 + 3 - 1 = 3.
for (const [what, before, edit, after, cursor] of [
  [
    'typed characters fill the empty cells at the caret',
    '一|  二',
    (w) => insertHanzi(w, [...'三四五'].map(cell)),
    '一三四五二',
    [3, 1],
  ],
  ['fewer characters leave empty cells', '一|  二', (w) => insertHanzi(w, [cell('三')]), '一三 二', [1, 1]],
  ['a space after a character makes an empty cell', '一二|', handleSpace, '一二 ', [2, 0]],
  ['a space in an empty cell makes one before it', '| 二', handleSpace, '  二', [1, 0]],
  ['deleting after a character empties its cell', '一二|', handleBackspace, '一 ', [1, 0]],
  ['deleting in an empty cell removes it', '一| 二', (w) => handleBackspace({ ...w, cursor: [1, 0] }), '一二', [0, 1]],
  [
    'deleting before a character empties the cell before',
    '一二',
    (w) => handleBackspace({ ...w, cursor: [1, 0] }),
    ' 二',
    [0, 0],
  ],
  [
    'deleting before a character removes an empty cell',
    ' 二',
    (w) => handleBackspace({ ...w, cursor: [1, 0] }),
    '二',
    [0, 0],
  ],
  ['deleting at the beginning does nothing', '|一', (w) => handleBackspace({ ...w, cursor: [0, 0] }), '一', [0, 0]],
] satisfies [string, string, (writing: Writing) => Writing, string, HanziCursor][])
  test(what, () => {
    const edited = edit(written(before))
    expect([show(edited), edited.cursor]).toEqual([after, cursor])
  })

// The figures are 7 - 1 + 0, 7 - 7 + 1 and 7 - 7 + 0: cells in all, less those there, plus the
// empty ones at the caret.
test('a card has seven cells at most, and empty ones at the caret count as free', () => {
  expect([roomFor(written('一|')), roomFor(written('一二三四| 五六')), roomFor(written('一二三四五六七|'))]).toEqual([
    6, 1, 0,
  ])
})

test('the caret stops on both sides of a character and once in an empty cell', () => {
  const { cells } = written('一 二')
  const stops: HanziCursor[] = [
    [0, 0],
    [0, 1],
    [1, 0],
    [2, 0],
    [2, 1],
  ]
  // The list is walked both ways. Beyond either end the caret stays where it is.
  for (const [index, cursor] of stops.entries()) {
    expect(cursorToRight({ cells, cursor })).toEqual(stops[index + 1] ?? cursor)
    expect(cursorToLeft({ cells, cursor })).toEqual(stops[index - 1] ?? cursor)
  }
})
