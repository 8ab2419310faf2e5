import { range } from 'lodash-es'
import { richTextSaveInfoCreator } from '../../../text-layer/richTextSaveInfoCreator'
import { newCell, newRowId } from '../grid/cells'
import { findMergeMain, markMerge } from '../grid/merges'
import type { TableGrid } from '../records/tableRecords'

/** A grid drawn as text: each letter is the text of a cell, and cells of the same letter are merged. A dot is empty. */
export function gridOf(...lines: string[]): TableGrid {
  const rows = lines.map((line) => ({
    _type: 'Row' as const,
    height: 60,
    originHeight: 60,
    rowId: newRowId(),
    cells: [...line].map((letter) => {
      const cell = newCell()
      cell.text.richText = richTextSaveInfoCreator({ text: letter === '.' ? '' : letter })
      return cell
    }),
  }))
  for (const letter of new Set(lines.join('').replaceAll('.', ''))) {
    const places = lines.flatMap((line, row) => range(line.length).map((column) => ({ row, column })))
    const own = places.filter(({ row, column }) => lines[row][column] === letter)
    markMerge(rows, {
      minRowIndex: own[0].row,
      minColIndex: own[0].column,
      maxRowIndex: own.at(-1)!.row,
      maxColIndex: own.at(-1)!.column,
    })
  }
  return { rows, columnWidths: [...lines[0]].map(() => 100) }
}

/** The way back. */
export function drawGrid({ rows }: Pick<TableGrid, 'rows'>): string[] {
  return rows.map(({ cells }, rowIndex) =>
    cells
      .map((_, colIndex) => {
        const main = findMergeMain(rows, { rowIndex, colIndex })
        return rows[main.rowIndex].cells[main.colIndex].text.richText.text || '.'
      })
      .join(''),
  )
}
