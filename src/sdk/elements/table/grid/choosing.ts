import { range } from 'lodash-es'
import type { CellKey, LinePosition, TableRow } from '../records/tableRecords'
import { cellKey, getCell, positionOf, type CellPosition } from './cells'
import {
  boundsOfCell,
  boundsOfKeys,
  expandMergedKeys,
  findMergeMain,
  getKeysBounds,
  isCovered,
  keysWithin,
  wholeTable,
  type CellBounds,
} from './merges'
import { linesWithin } from './lines'

/** A whole row or column by its index, as in "row-2", or the whole table. */
export type ActiveBlock = `${LinePosition}-${number}` | 'all'

export interface TableBlock {
  position: LinePosition | 'all'
  index: number
}

interface Choice {
  activeCells: CellKey[]
  activeBlocks: ActiveBlock[]
}

/** The rows and columns that the cells fill. */
export function getActiveBlocksOf(rows: readonly TableRow[], keys: readonly CellKey[]): ActiveBlock[] {
  if (keys.length === 0) return []
  const chosen = new Set(expandMergedKeys(rows, keys))
  const bounds = getKeysBounds(rows, keys)
  const table = wholeTable(rows)
  const isChosen = (part: CellBounds) => keysWithin(part).every((key) => chosen.has(key))
  const filled = (position: LinePosition) =>
    range(linesWithin(bounds, position)[0], linesWithin(bounds, position)[1] + 1)
      .filter((index) => isChosen(lineBounds(table, position, index, index)))
      .map((index): ActiveBlock => `${position}-${index}`)
  return [...filled('row'), ...filled('col')]
}

function lineBounds(table: CellBounds, position: LinePosition, first: number, last: number): CellBounds {
  return position === 'row'
    ? { ...table, minRowIndex: first, maxRowIndex: last }
    : { ...table, minColIndex: first, maxColIndex: last }
}

/** What a press beside the table chooses: a whole line, or everything. */
export function CalcChoose(rows: readonly TableRow[], { position, index }: TableBlock): Choice {
  return position === 'all'
    ? { activeCells: keysWithin(wholeTable(rows)), activeBlocks: ['all'] }
    : chooseLine(rows, position, index)
}

/** The line, and those that merged cells tie to it. */
function chooseLine(rows: readonly TableRow[], position: LinePosition, index: number): Choice {
  const table = wholeTable(rows)
  let [first, last] = [index, index]
  for (;;) {
    const keys = keysWithin(lineBounds(table, position, first, last))
    const [from, to] = linesWithin(getKeysBounds(rows, keys), position)
    if (from === first && to === last)
      return { activeCells: keys, activeBlocks: range(first, last + 1).map((line) => `${position}-${line}` as const) }
    first = from
    last = to
  }
}

/** What a drag from one cell to the other chooses: all visible cells that the rectangle between them touches. */
export function CalcRange(rows: readonly TableRow[], start: CellPosition, end: CellPosition): CellKey[] {
  const touched = keysWithin(boundsOfKeys([start, end].map(({ rowIndex, colIndex }) => cellKey(rowIndex, colIndex))))
  const visible = touched.map((key) => {
    const main = findMergeMain(rows, positionOf(key))
    return cellKey(main.rowIndex, main.colIndex)
  })
  return [...new Set(visible)]
}

/** The place under the pointer, also inside a merged cell. `box` is that of the cell on the screen. */
export function CalcPoint(
  rows: readonly TableRow[],
  key: CellKey,
  pointer: { clientX: number; clientY: number },
  box: Pick<DOMRect, 'left' | 'top' | 'width' | 'height'>,
): CellPosition {
  const { rowIndex, colIndex } = positionOf(key)
  const cell = getCell(rows, key)
  if (isCovered(cell)) return { rowIndex, colIndex }
  const bounds = boundsOfCell(rows, { rowIndex, colIndex })
  const place = (offset: number, size: number, span: number) =>
    Math.min(Math.max(Math.ceil((offset / size) * span) - 1, 0), span - 1)
  return {
    rowIndex: bounds.minRowIndex + place(pointer.clientY - box.top, box.height, cell.rowSpan),
    colIndex: bounds.minColIndex + place(pointer.clientX - box.left, box.width, cell.columnSpan),
  }
}
