import { widthOf, type LinePosition, type TableCell, type TableGrid, type TableRow } from '../records/tableRecords'
import { copyCellForSplit, newRowId } from './cells'
import { findMergeMain, markMerge, mergesOf, resetMergeFlags, type CellBounds } from './merges'
import { fitColumnWidths, scaleColumnWidths } from './sizes'

const edges = {
  row: ['minRowIndex', 'maxRowIndex'],
  col: ['minColIndex', 'maxColIndex'],
} as const satisfies Record<LinePosition, [keyof CellBounds, keyof CellBounds]>

/** The first and the last line of a kind. */
export const linesWithin = (bounds: CellBounds, position: LinePosition) => edges[position].map((edge) => bounds[edge])

/**
 * Adds an empty line that looks as the one at `reference`. It becomes part of the merged cells that it runs through. New
 * columns take their room from the others, as far as those can spare it.
 */
export function insertLine(grid: TableGrid, position: LinePosition, reference: number, index: number) {
  const { rows } = grid
  const merges = mergesOf(rows)
  if (position === 'row') {
    rows.splice(index, 0, copyRow(rows, reference))
  } else {
    const cells = copyColumnCells(rows, reference)
    rows.forEach((row, rowIndex) => row.cells.splice(index, 0, cells[rowIndex]))
    const width = widthOf(grid)
    grid.columnWidths.splice(index, 0, grid.columnWidths[reference])
    grid.columnWidths = fitColumnWidths(grid.columnWidths, width)
  }
  for (const merge of merges) {
    for (const edge of edges[position]) if (merge[edge] >= index) merge[edge]++
    markMerge(rows, merge)
  }
}

function copyRow(rows: TableRow[], reference: number): TableRow {
  const { height, originHeight, cells } = rows[reference]
  return {
    _type: 'Row',
    height,
    originHeight,
    cells: cells.map((_, colIndex) => emptyCellLike(rows, reference, colIndex)),
    rowId: newRowId(),
  }
}

const copyColumnCells = (rows: TableRow[], reference: number) =>
  rows.map((_, rowIndex) => emptyCellLike(rows, rowIndex, reference))

/** Covered cells look as the one that covers them. */
function emptyCellLike(rows: TableRow[], rowIndex: number, colIndex: number): TableCell {
  const main = findMergeMain(rows, { rowIndex, colIndex })
  const cell = copyCellForSplit({
    ...rows[rowIndex].cells[colIndex],
    text: rows[main.rowIndex].cells[main.colIndex].text,
  })
  resetMergeFlags(cell)
  return cell
}

/** What merged cells hold stays with what is left of them. The other columns take the room of those that go. */
export function deleteLines(grid: TableGrid, position: LinePosition, first: number, last: number) {
  const { rows } = grid
  const merges = mergesOf(rows)
  const [min, max] = edges[position]
  for (const merge of merges) {
    if (merge[min] < first || merge[min] > last || merge[max] <= last) continue
    const { text, isErasable } = rows[merge.minRowIndex].cells[merge.minColIndex]
    const next = { ...merge, [min]: last + 1 }
    Object.assign(rows[next.minRowIndex].cells[next.minColIndex], { text, isErasable })
  }

  const count = last - first + 1
  if (position === 'row') {
    rows.splice(first, count)
  } else {
    const width = widthOf(grid)
    for (const { cells } of rows) cells.splice(first, count)
    grid.columnWidths.splice(first, count)
    grid.columnWidths = scaleColumnWidths(grid.columnWidths, width)
  }
  for (const merge of merges) {
    if (merge[min] >= first) merge[min] = Math.max(merge[min] - count, first)
    if (merge[max] >= first) merge[max] = Math.max(merge[max] - count, first - 1)
    if (merge[min] <= merge[max]) markMerge(rows, merge)
  }
}
