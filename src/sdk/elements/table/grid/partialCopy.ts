import { omit, range } from 'lodash-es'
import { uuid } from '../../../kernel/utils/uuid'
import type { Rect } from '../../../kernel/base/PositionInfo'
import type { RichText } from '../../../text-layer/RichText'
import { copiedRemark } from '../remarks/storedRemark'
import {
  heightOf,
  widthOf,
  type CellKey,
  type TableCell,
  type TableGrid,
  type TableRow,
  type TableSkin,
} from '../records/tableRecords'
import { cellKey, clearCellContent, getCell, newCellId, newRowId, positionOf } from './cells'
import { boundsOfKeys, expandMergedKeys, getKeysBounds, isCovered, keysWithin, type CellBounds } from './merges'

/** Some cells of a table, for the clipboard. Where it is pasted beside a table, it becomes one of its own. */
export interface TablePartialCopy extends Rect {
  _type: 'Table'
  id: string
  skin: TableSkin
  columnWidths: number[]
  /** Cells that were not chosen are missing. */
  rows: (Omit<TableRow, 'cells'> & { cells: (TableCell | null)[] })[]
  /** What the copied cells took up in their table, and the same without what is merged with them. */
  matrix: CellBounds
  minMatrix: CellBounds
  allActiveCells: CellKey[]
}

/** How far a copy of some cells lies from their table when it becomes one of its own. Px. */
const copyOffset = 20

export function copyCells(table: TableGrid & Rect & { skin: TableSkin }, chosen: readonly CellKey[]): TablePartialCopy {
  const keys = expandMergedKeys(table.rows, chosen)
  const matrix = getKeysBounds(table.rows, keys)
  const columns = range(matrix.minColIndex, matrix.maxColIndex + 1)
  const rows = range(matrix.minRowIndex, matrix.maxRowIndex + 1).map((rowIndex) => ({
    ...table.rows[rowIndex],
    rowId: newRowId(),
    cells: columns.map((colIndex) =>
      keys.includes(cellKey(rowIndex, colIndex)) ? copyCellForClipboard(table.rows[rowIndex].cells[colIndex]) : null,
    ),
  }))
  const columnWidths = columns.map((column) => table.columnWidths[column])
  return {
    _type: 'Table',
    id: uuid(),
    x: table.x + copyOffset,
    y: table.y + copyOffset,
    width: widthOf({ columnWidths }),
    height: heightOf({ rows: rows as TableRow[] }),
    skin: table.skin,
    columnWidths,
    rows,
    matrix,
    minMatrix: boundsOfKeys(chosen),
    allActiveCells: keys,
  }
}

const copyCellForClipboard = (cell: TableCell): TableCell => ({
  ...omit(cell, 'remarkModelId'),
  cellId: newCellId(),
  remark: copiedRemark(cell),
})

/**
 * Puts the copied texts into the cells from the top left of the chosen ones on, again and again where more are chosen.
 * Nothing is added to the table. `newRemark` makes cards with the texts of the copied ones. Answers the cells that have
 * changed.
 */
export function pasteCells(
  rows: TableRow[],
  chosen: readonly CellKey[],
  { minMatrix, rows: source }: TablePartialCopy,
  newRemark: (title?: string, content?: string) => Partial<TableCell>,
) {
  const height = minMatrix.maxRowIndex - minMatrix.minRowIndex + 1
  const width = minMatrix.maxColIndex - minMatrix.minColIndex + 1
  const { minRowIndex, minColIndex, maxRowIndex, maxColIndex } = boundsOfKeys(chosen)
  const target = {
    minRowIndex,
    minColIndex,
    maxRowIndex: Math.min(Math.max(maxRowIndex, minRowIndex + height - 1), rows.length - 1),
    maxColIndex: Math.min(Math.max(maxColIndex, minColIndex + width - 1), rows[0].cells.length - 1),
  }
  const written = keysWithin(target).filter((key) => !isCovered(getCell(rows, key)))
  for (const key of written) {
    const { rowIndex, colIndex } = positionOf(key)
    const copied = source[(rowIndex - minRowIndex) % height].cells[(colIndex - minColIndex) % width]
    const cell = getCell(rows, key)
    // Merging has put the text of a covered cell into the one that covers it.
    if (copied && !isCovered(copied)) putRichText(cell, copied.text.richText)
    else clearCellContent(cell)
    if (copied?.remark) Object.assign(cell, newRemark(copied.remark.title.text, copied.remark.content.text))
  }
  return written
}

/** Rows follow the height of their texts, whatever the text was made for. */
export function putRichText(cell: TableCell, richText: RichText) {
  cell.text = { ...cell.text, richText: { ...richText, sizeToContent: 'Height' } }
}
