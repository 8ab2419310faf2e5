import type { CSSProperties } from 'react'
import { toInnerPadding } from '../grid/sizes'
import { heightOf, widthOf, type CellKey } from '../records/tableRecords'
import type { TableModel } from '../TableModel'
import type { CellTextView } from './CellText'
import './Table.css'
import { TableRowView } from './TableRowView'

interface TableViewProps {
  model: TableModel
  CellText: CellTextView
  activeCells?: readonly CellKey[]
}

const noCells: CellKey[] = []

/** The table as large as its cells, drawn larger or smaller where its element has another size. */
export function TableView({ model, CellText, activeCells = noCells }: TableViewProps) {
  const table = model.data.stateData
  const width = widthOf(table)
  const scale = table.width / width
  const isScaled = Math.abs(scale - 1) > 0.001
  return (
    <table
      className="orvu-table"
      tabIndex={-1}
      style={
        {
          width,
          height: heightOf(table),
          transform: isScaled ? `scale(${scale})` : undefined,
          '--orvu-cell-padding': `${toInnerPadding(table.cellVPadding)}px ${toInnerPadding(table.cellHPadding)}px`,
        } as CSSProperties
      }
    >
      <colgroup>
        {table.columnWidths.map((columnWidth, index) => (
          // oxlint-disable-next-line react/no-array-index-key -- columns have no names, and keep nothing
          <col key={index} style={{ width: columnWidth }} />
        ))}
      </colgroup>
      <tbody>
        {table.rows.map((row, rowIndex) => (
          <TableRowView
            key={row.rowId}
            model={model}
            row={row}
            rowIndex={rowIndex}
            rowCount={table.rows.length}
            columnWidths={table.columnWidths}
            skin={table.skin}
            activeCells={activeCells}
            CellText={CellText}
          />
        ))}
      </tbody>
    </table>
  )
}
