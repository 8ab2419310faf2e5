/*
 * Checks the table grid operations on small grids written as strings, one per row and one letter
 * per cell. In what gridOf takes, a letter repeated in adjoining places makes one merged cell, and
 * a dot is a cell without text. The operations change the rows they are given, so a test builds
 * its own grid, applies the change and compares the picture from drawGrid or the returned keys and
 * sizes. Keys read row-column, counted from zero.
 */
import { expect, test } from 'vitest'
import type { LinePosition, TableGrid } from '../records/tableRecords'
import { drawGrid, gridOf } from '../testing/gridFixture'
import { getCell } from './cells'
import { CalcChoose, CalcPoint, CalcRange, getActiveBlocksOf } from './choosing'
import { deleteLines, insertLine } from './lines'
import { mergeCells, splitCell } from './mergeCells'
import { findMergeArea, keysWithin, mergesOf, wholeTable } from './merges'
import { copyCells, pasteCells } from './partialCopy'
import { fitColumnWidths, fitRowsToTexts, getResizeLimits } from './sizes'

/**
 * Called anew for every case, because the operations work in place. Cell a spans two rows and two
 * columns, b two rows and one column.
 */
const merged = () => gridOf('aab', 'aab', 'cde')

for (const [what, change, expected] of [
  ['a row above a merged cell', insert('row', 0), ['...', 'aab', 'aab', 'cde']],
  ['a row through merged cells', insert('row', 1), ['aab', 'aab', 'aab', 'cde']],
  ['a row below them', insert('row', 2), ['aab', 'aab', '...', 'cde']],
  ['a column through a merged cell', insert('col', 1), ['aaab', 'aaab', 'c.de']],
  ['a column behind the last one', insert('col', 3), ['aab.', 'aab.', 'cde.']],
] as const)
  test(`inserting ${what}`, () => expect(drawGrid(changed(change))).toEqual(expected))

// With rows 0 to 0 deleted, a loses the cell that holds its text, so deleteLines first hands the
// text to row 1. Deleting columns 1 to 2 cuts a down to column 0, while b has nothing left and its
// merge is dropped.
for (const [what, change, expected] of [
  ['the first row of merged cells', remove('row', 0, 0), ['aab', 'cde']],
  ['their last row', remove('row', 1, 1), ['aab', 'cde']],
  ['all their rows', remove('row', 0, 1), ['cde']],
  ['the first column of a merged cell', remove('col', 0, 0), ['ab', 'ab', 'de']],
  ['more than it has', remove('col', 1, 2), ['a', 'a', 'c']],
] as const)
  test(`deleting ${what}`, () => expect(drawGrid(changed(change))).toEqual(expected))

function insert(position: LinePosition, index: number) {
  // The new line copies the look of the one before it. At index 0 there is none before, so the
  // first line serves as reference.
  return (grid: TableGrid) => insertLine(grid, position, Math.max(index - 1, 0), index)
}

function remove(position: LinePosition, first: number, last: number) {
  return (grid: TableGrid) => deleteLines(grid, position, first, last)
}

function changed(change: (grid: TableGrid) => void) {
  const grid = merged()
  change(grid)
  return grid
}

// Row 1 is inserted inside both merges, which then span rows 0 to 2. Deleting row 0 leaves rows 0
// to 1, so the span is 2 again and both merges are still found.
test('a merged cell that grew and lost its first row is still one cell', () => {
  const grid = merged()
  insertLine(grid, 'row', 0, 1)
  deleteLines(grid, 'row', 0, 0)
  expect(mergesOf(grid.rows)).toHaveLength(2)
  expect(getCell(grid.rows, '0-0')).toMatchObject({ rowSpan: 2, columnSpan: 2 })
})

// The dot cell has no text and adds no paragraph. Line ends belong to the last run of each
// paragraph but the final one, so text and textLines must agree on them. Splitting doesn't hand
// the texts back: the joined text stays in 0-0 and the other three cells are empty.
test('merged cells join their texts as paragraphs, and are taken apart again', () => {
  const { rows } = gridOf('ab', '.c')
  mergeCells(rows, wholeTable(rows))
  const { text, textLines } = getCell(rows, '0-0').text.richText
  expect(text).toBe('a\r\nb\r\nc')
  expect(textLines.map(({ textRuns }) => textRuns[0].text)).toEqual(['a\r\n', 'b\r\n', 'c'])
  expect(splitCell(rows, '0-0')).toEqual(['0-0', '0-1', '1-0', '1-1'])
  expect(drawGrid({ rows })).toEqual(['a\r\nb\r\nc.', '..'])
})

test('only cells that fill a rectangle can be merged', () => {
  const { rows } = merged()
  expect(findMergeArea(rows, ['2-0', '2-1'])).toMatchObject({ minRowIndex: 2, maxColIndex: 1 })
  expect(findMergeArea(rows, ['0-0', '0-2'])).toMatchObject({ minRowIndex: 0, maxRowIndex: 1, maxColIndex: 2 })
  // Cell a takes up 4 places and c one, but the rectangle around them has 6, because d is missing
  // from the choice.
  expect(findMergeArea(rows, ['0-0', '2-0'])).toBeUndefined()
  expect(findMergeArea(rows, ['0-0'])).toBeUndefined()
})

test('choosing follows merged cells', () => {
  const { rows } = merged()
  expect(CalcChoose(rows, { position: 'row', index: 1 }).activeBlocks).toEqual(['row-0', 'row-1'])
  // The corners span rows 1 to 2 and columns 1 to 2. Covered places are answered by the cell that
  // covers them, 1-1 by 0-0 and 1-2 by 0-2. Cell 2-0 stays out although a reaches into its column.
  expect(CalcRange(rows, { rowIndex: 2, colIndex: 2 }, { rowIndex: 1, colIndex: 1 })).toEqual([
    '0-0',
    '0-2',
    '2-1',
    '2-2',
  ])
  expect(getActiveBlocksOf(rows, ['0-0', '0-2'])).toEqual(['row-0', 'row-1'])
  const box = { left: 0, top: 0, width: 200, height: 120 }
  // A point in a merged cell is told apart by the column below it: 150 of 200 px lies in the
  // second half, so column 1.
  expect(CalcPoint(rows, '0-0', { clientX: 150, clientY: 0 }, box)).toEqual({ rowIndex: 0, colIndex: 1 })
})

test('copied cells fill the chosen ones again and again, and never leave the table', () => {
  const source = { ...gridOf('ab', 'cd'), x: 0, y: 0, width: 200, height: 120, skin: {} as never }
  const target = gridOf('....', '....', 'efgh')
  const noRemark = () => ({})
  pasteCells(
    target.rows,
    keysWithin({ minRowIndex: 0, maxRowIndex: 1, minColIndex: 0, maxColIndex: 3 }),
    copyCells(source, ['0-0', '0-1']),
    noRemark,
  )
  // The copy is one row high and two columns wide, so the source place is the row offset modulo 1
  // and the column offset modulo 2.
  expect(drawGrid(target)).toEqual(['abab', 'abab', 'efgh'])
  // The copy measures two by two, but from 2-3 only one place is left in the table. It gets a, and
  // the rest is dropped.
  pasteCells(target.rows, ['2-3'], copyCells(source, ['0-0', '1-1']), noRemark)
  expect(drawGrid(target)).toEqual(['abab', 'abab', 'efga'])
})

test('cells beside the chosen ones keep their texts, also below a merged one', () => {
  const source = { ...gridOf('x'), x: 0, y: 0, width: 100, height: 60, skin: {} as never }
  const target = merged()
  // The bounds of the chosen keys are column 0 only, without the second column of a. Otherwise d
  // would be overwritten as well.
  pasteCells(target.rows, ['0-0', '2-0'], copyCells(source, ['0-0']), () => ({}))
  expect(drawGrid(target)).toEqual(['xxb', 'xxb', 'xde'])
})

test('columns share a new width, and none gets too narrow', () => {
  expect(fitColumnWidths([100, 100], 300)).toEqual([150, 150])
  // The first pass would shrink 60 to about 39, so it is held at the least width of 58. The others
  // go to about 130, and a second pass takes the remaining 19 px from them alone.
  expect(fitColumnWidths([60, 200, 200], 300).map(Math.round)).toEqual([58, 121, 121])
  expect(fitColumnWidths([100, 100, 100, 100], 200)).toEqual([58, 58, 58, 58])
})

test('rows follow their texts, and the last row of merged cells makes room for what they need', () => {
  const { rows } = gridOf('ab', 'ac')
  const needs: Record<string, number> = { a: 200, b: 80, c: 20 }
  // Cell a ends in row 1, so only that row answers for it: 200 less the 80 of row 0 leaves 120,
  // more than the 20 of c.
  expect(fitRowsToTexts(rows, ({ text }) => needs[text.richText.text!])).toEqual([80, 120])
  expect(fitRowsToTexts(rows, () => 0)).toEqual([60, 60])
})

test('a line stops where the cells beside it have no more to give', () => {
  const grid = gridOf('ab', 'cd')
  // Columns are 100 wide and may shrink to 58, which leaves 42 on either side. Least heights
  // matter for rows only, so the list may be empty here.
  expect(getResizeLimits(grid, 'col', 1, [])).toEqual({ back: 42, forth: 42 })
  expect(getResizeLimits(grid, 'col', 2, [])).toEqual({ back: 42, forth: Infinity })
  expect(getResizeLimits(grid, 'row', 1, [50, 50])).toEqual({ back: 10, forth: Infinity })
  expect(getResizeLimits(grid, 'row', 0, [50, 50])).toEqual({ back: Infinity, forth: 10 })
})
