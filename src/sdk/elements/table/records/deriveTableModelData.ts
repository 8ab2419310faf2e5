/*
 * Turns a stored table into the one used in memory. Missing rows, cells, heights, widths and skin
 * parts are filled in first, and then the merges are rebuilt on the full grid. Row and cell ids
 * are made anew each time, so nothing may rely on stored ones.
 */
import { range } from 'lodash-es'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { uuid } from '../../../kernel/utils/uuid'
import { createRemarkSaveInfo, hideUnattachedRemark } from '../../remark/remarkRecords'
import { newCell, newCellId, newRowId } from '../grid/cells'
import { isCovered, markMerge, mergesOf, resetMergeFlags, wholeTable } from '../grid/merges'
import { tableDefaults, type TableCell, type TableRow, type TableSkin } from './tableRecords'
import { newTableSkin, toTdLineType } from './tableSkins'

/** A stored table with what it has in memory only. Whatever the file says, each row has a cell for every column. */
export function deriveTableModelData(data: SaveRecord): SaveRecord {
  const stored: Partial<TableRow>[] = data.rows ?? []
  // The widest claim wins: with two widths and a row of three cells, there are three columns.
  const columns = Math.max(data.columnWidths?.length ?? 0, ...stored.map(({ cells = [] }) => cells.length))
  const rows = stored.map((row): TableRow => {
    const height = row.height ?? tableDefaults.rowHeight
    const cells = range(columns).map((column) => deriveCell(row.cells?.[column] ?? newCell()))
    return { ...row, _type: 'Row', height, originHeight: height, cells, rowId: newRowId() }
  })
  // Needs the filled rows, because marking a merge touches every place in its rectangle.
  repairMerges(rows)
  // Only columns without a stored width get this share, for example 100 each for a width of 400
  // and four columns.
  const evenWidth = (data.width ?? tableDefaults.width) / columns
  return {
    ...data,
    skin: deriveSkin(data.skin),
    columnWidths: range(columns).map((column) => data.columnWidths?.[column] ?? evenWidth),
    rows,
  }
}

function deriveCell({ remark, ...cell }: TableCell): TableCell {
  const derived = { ...cell, cellId: newCellId() }
  if (!remark) return derived
  return { ...derived, remark: hideUnattachedRemark(createRemarkSaveInfo(remark)), remarkModelId: uuid() }
}

function deriveSkin(skin: TableSkin | undefined): TableSkin {
  if (!skin) return newTableSkin()
  return { ...skin, lineType: skin.lineType ?? toTdLineType(skin.dash, skin.stroke?.color) }
}

/** Damaged files, and parts of tables, may have cells that nothing covers or areas that reach out of the table. */
function repairMerges(rows: TableRow[]) {
  const { maxRowIndex, maxColIndex } = wholeTable(rows)
  // Must be read before the reset below, which wipes the spans it is made from.
  const merges = mergesOf(rows)
  const cells = rows.flatMap((row) => row.cells)
  cells.forEach(resetMergeFlags)
  for (const merge of merges) {
    const main: TableCell = rows[merge.minRowIndex].cells[merge.minColIndex]
    // An earlier merge has already taken this cell in, so the later one is given up.
    if (isCovered(main)) continue
    // Cut off at the table edge: a cell in row 1 of two rows with a rowSpan of 3 would end in row
    // 3, and now ends in row 1.
    markMerge(rows, {
      ...merge,
      maxRowIndex: Math.min(merge.maxRowIndex, maxRowIndex),
      maxColIndex: Math.min(merge.maxColIndex, maxColIndex),
    })
  }
}
