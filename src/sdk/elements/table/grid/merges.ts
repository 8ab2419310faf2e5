import { range } from 'lodash-es'
import type { CellKey, TableCell, TableRow } from '../records/tableRecords'
import { cellKey, getCell, positionOf, type CellPosition } from './cells'

/** A rectangle of cells, with the first and the last row and column in it. */
export interface CellBounds {
  minRowIndex: number
  maxRowIndex: number
  minColIndex: number
  maxColIndex: number
}

export const isCovered = ({ hMerged, vMerged }: TableCell) => hMerged || vMerged
export const isMergeMain = (cell: TableCell) => !isCovered(cell) && (cell.rowSpan > 1 || cell.columnSpan > 1)

/** The cell that covers the given one, or that cell itself. */
export function findMergeMain(rows: readonly TableRow[], { rowIndex, colIndex }: CellPosition): CellPosition {
  const { vMerged, hMerged } = rows[rowIndex].cells[colIndex]
  if (!vMerged && !hMerged) return { rowIndex, colIndex }
  return findMergeMain(rows, {
    rowIndex: vMerged ? rowIndex - 1 : rowIndex,
    colIndex: hMerged ? colIndex - 1 : colIndex,
  })
}

/** What the visible cell at the place takes up. */
export function boundsOfCell(rows: readonly TableRow[], { rowIndex, colIndex }: CellPosition): CellBounds {
  const { rowSpan, columnSpan } = rows[rowIndex].cells[colIndex]
  return {
    minRowIndex: rowIndex,
    maxRowIndex: rowIndex + rowSpan - 1,
    minColIndex: colIndex,
    maxColIndex: colIndex + columnSpan - 1,
  }
}

/** Row by row. */
export function keysWithin({ minRowIndex, maxRowIndex, minColIndex, maxColIndex }: CellBounds): CellKey[] {
  const columns = range(minColIndex, maxColIndex + 1)
  return range(minRowIndex, maxRowIndex + 1).flatMap((row) => columns.map((column) => cellKey(row, column)))
}

/** Adds what is merged with the cells. */
export function expandMergedKeys(rows: readonly TableRow[], keys: readonly CellKey[]): CellKey[] {
  const expanded = keys.flatMap((key) => [key, ...keysWithin(boundsOfCell(rows, findMergeMain(rows, positionOf(key))))])
  return [...new Set(expanded)]
}

export function wholeTable(rows: readonly TableRow[]): CellBounds {
  return {
    minRowIndex: 0,
    maxRowIndex: rows.length - 1,
    minColIndex: 0,
    maxColIndex: (rows[0]?.cells.length ?? 1) - 1,
  }
}

/** Around the cells and what is merged with them. No cells mean the whole table. */
export function getKeysBounds(rows: readonly TableRow[], keys: readonly CellKey[]): CellBounds {
  return keys.length > 0 ? boundsOfKeys(expandMergedKeys(rows, keys)) : wholeTable(rows)
}

export function boundsOfKeys(keys: readonly CellKey[]): CellBounds {
  const positions = keys.map(positionOf)
  const rowIndexes = positions.map(({ rowIndex }) => rowIndex)
  const colIndexes = positions.map(({ colIndex }) => colIndex)
  return {
    minRowIndex: Math.min(...rowIndexes),
    maxRowIndex: Math.max(...rowIndexes),
    minColIndex: Math.min(...colIndexes),
    maxColIndex: Math.max(...colIndexes),
  }
}

/** Of the cells that are drawn. */
export function getPlainCellKeys(rows: readonly TableRow[]): CellKey[] {
  return filterPlainKeys(rows, keysWithin(wholeTable(rows)))
}

export function filterPlainKeys(rows: readonly TableRow[], keys: readonly CellKey[]): CellKey[] {
  return keys.filter((key) => !isCovered(getCell(rows, key)))
}

/** Makes one cell of the rectangle. The content of its cells stays where it is. */
export function markMerge(rows: readonly TableRow[], bounds: CellBounds) {
  for (const key of keysWithin(bounds)) {
    const { rowIndex, colIndex } = positionOf(key)
    const cell = getCell(rows, key)
    cell.vMerged = rowIndex > bounds.minRowIndex
    cell.hMerged = colIndex > bounds.minColIndex
    cell.rowSpan = bounds.maxRowIndex - rowIndex + 1
    cell.columnSpan = bounds.maxColIndex - colIndex + 1
  }
}

export function mergesOf(rows: readonly TableRow[]): CellBounds[] {
  return getPlainCellKeys(rows)
    .filter((key) => isMergeMain(getCell(rows, key)))
    .map((key) => boundsOfCell(rows, positionOf(key)))
}

export function resetMergeFlags(cell: TableCell) {
  cell.hMerged = false
  cell.vMerged = false
  cell.rowSpan = 1
  cell.columnSpan = 1
}

/** The rectangle that merging the cells would make one cell of: they must fill it, and be more than one. */
export function findMergeArea(rows: readonly TableRow[], keys: readonly CellKey[]): CellBounds | undefined {
  if (filterPlainKeys(rows, keys).length < 2) return undefined
  const area = getKeysBounds(rows, keys)
  return keysWithin(area).length === expandMergedKeys(rows, keys).length ? area : undefined
}
