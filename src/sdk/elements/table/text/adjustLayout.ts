import { sortBy, sum } from 'lodash-es'
import { isCovered } from '../grid/merges'
import { minColumnWidth, type TableCell, type TableGrid } from '../records/tableRecords'
import { remarkButtonWidth } from './textBox'

interface TextSizes {
  getTextSize(cell: TableCell): { width: number; height: number }
}

type Padded = TableGrid & { cellHPadding: number; cellVPadding: number }

/** The button of a note card and the gap beside it. */
const getRemarkButtonWidth = ({ remark }: TableCell) => (remark ? remarkButtonWidth + 6 : 0)

/** Row heights that just hold the texts. */
export function adjustedRowHeights({ rows, cellVPadding }: Padded, texts: TextSizes): number[] {
  const needs = rows.flatMap((row, first) =>
    row.cells.map((cell) => {
      const { height } = texts.getTextSize(cell)
      const content = cell.rowSpan === 1 ? Math.max(height, getRemarkButtonWidth(cell)) : height
      return { cell, first, span: cell.rowSpan, need: content + cellVPadding }
    }),
  )
  return linesFor(needs, cellVPadding, rows.length)
}

/** Column widths that hold each text in as few lines as it has now. */
export function adjustedColumnWidths({ rows, columnWidths, cellHPadding }: Padded, texts: TextSizes): number[] {
  const needs = columnWidths.flatMap((_, first) =>
    rows.map(({ cells }) => {
      const cell = cells[first]
      const content = texts.getTextSize(cell).width + (cell.columnSpan === 1 ? getRemarkButtonWidth(cell) : 0)
      return { cell, first, span: cell.columnSpan, need: content + cellHPadding }
    }),
  )
  return linesFor(needs, minColumnWidth, columnWidths.length)
}

interface LineNeed {
  cell: TableCell
  first: number
  span: number
  need: number
}

/** First those that cells of one line need. Lines that merged cells share then grow alike for them. */
function linesFor(needs: LineNeed[], least: number, count: number): number[] {
  const sizes = Array.from({ length: count }, () => least)
  const visible = needs.filter(({ cell }) => !isCovered(cell))
  for (const { first, span, need } of sortBy(visible, ({ span }) => span > 1)) {
    const missing = need - sum(sizes.slice(first, first + span))
    for (let line = first; missing > 0 && line < first + span; line++) sizes[line] += missing / span
  }
  return sizes
}
