import { memo } from 'react'
import { cellKey } from '../grid/cells'
import { isCovered } from '../grid/merges'
import type { CellKey, TableRow, TableSkin } from '../records/tableRecords'
import { cellFill, toRgba } from '../records/tableSkins'
import type { TableModel } from '../TableModel'
import { getTextBoxWidth } from '../text/textBox'
import type { CellTextView } from './CellText'
import { TableCellView } from './TableCellView'

interface TableRowViewProps {
  model: TableModel
  row: TableRow
  rowIndex: number
  rowCount: number
  columnWidths: readonly number[]
  skin: TableSkin
  activeCells: readonly CellKey[]
  CellText: CellTextView
}

const lineStyles = ['none', 'solid', 'dotted', 'dashed']

/** Drawn again only when something of the row has changed: typing into one cell leaves the others alone. */
export const TableRowView = memo(function TableRowView(props: TableRowViewProps) {
  const { model, row, rowIndex, rowCount, columnWidths, skin, activeCells, CellText } = props
  const line = `${skin.strokeThickness}px ${lineStyles[skin.lineType]} ${toRgba(skin.stroke, 'rgb(173, 173, 173)')}`
  const { cellHPadding, cellVPadding } = model.data.stateData
  return (
    <tr style={{ height: row.height }}>
      {row.cells.map((cell, colIndex) => {
        if (isCovered(cell)) return null
        const key = cellKey(rowIndex, colIndex)
        return (
          <TableCellView
            key={cell.cellId}
            model={model}
            cell={cell}
            cellKey={key}
            fill={cellFill(skin, cell, rowIndex)}
            line={line}
            isAtBottom={rowIndex + cell.rowSpan === rowCount}
            isAtRight={colIndex + cell.columnSpan === columnWidths.length}
            textWidth={getTextBoxWidth({ columnWidths, skin, cellHPadding, cellVPadding }, cell, colIndex)}
            isActive={activeCells.includes(key)}
            CellText={CellText}
          />
        )
      })}
    </tr>
  )
})
