import { sum } from 'lodash-es'
import { isCovered } from '../grid/merges'
import { minColumnWidth, type TableCell, type TableGrid } from '../records/tableRecords'
import { remarkButtonWidth } from './textBox'

interface TextSizes {
  getTextSize(cell: TableCell): { width: number; height: number }
}

type Padded = TableGrid & { cellHPadding: number; cellVPadding: number }

/** The button of a note card and the gap beside it. */
const remarkRoom = ({ remark }: TableCell) => (remark ? remarkButtonWidth + 6 : 0)

/** Row heights that just hold the texts. */
export function adjustedRowHeights({ rows, cellVPadding }: Padded, texts: TextSizes): number[] {
  const cells = rows.flatMap((row, first) =>
    row.cells.map((cell) => ({ cell, first, span: cell.rowSpan, need: texts.getTextSize(cell).height + cellVPadding })),
  )
  const least = rows.map(() => cellVPadding)
  return linesFor(
    least,
    cells.map((entry) =>
      entry.span === 1 ? { ...entry, need: Math.max(entry.need, remarkRoom(entry.cell) + cellVPadding) } : entry,
    ),
  )
}

/** Column widths that hold each text in as few lines as it has now. */
export function adjustedColumnWidths({ rows, columnWidths, cellHPadding }: Padded, texts: TextSizes): number[] {
  const cells = columnWidths.flatMap((_, first) =>
    rows.map((row) => {
      const cell = row.cells[first]
      const need = texts.getTextSize(cell).width + cellHPadding + (cell.columnSpan === 1 ? remarkRoom(cell) : 0)
      return { cell, first, span: cell.columnSpan, need }
    }),
  )
  const least = columnWidths.map(() => minColumnWidth)
  return linesFor(least, cells)
}

interface LineNeed {
  cell: TableCell
  first: number
  span: number
  need: number
}

/** Lines that merged cells share grow alike for them. */
function linesFor(least: number[], cells: LineNeed[]): number[] {
  const sizes = [...least]
  const visible = cells.filter(({ cell }) => !isCovered(cell))
  for (const { first, span, need } of [...visible].sort((a, b) => Number(a.span > 1) - Number(b.span > 1))) {
    const missing = need - sum(sizes.slice(first, first + span))
    for (let line = first; missing > 0 && line < first + span; line++) sizes[line] += missing / span
  }
  return sizes
}
