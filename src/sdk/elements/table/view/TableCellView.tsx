import { memo, type CSSProperties } from 'react'
import type { CellKey, TableCell } from '../records/tableRecords'
import { RemarkButton } from '../remarks/RemarkButton'
import type { TableModel } from '../TableModel'
import { columnHeight } from '../text/textBox'
import type { CellTextView } from './CellText'

interface TableCellViewProps {
  model: TableModel
  cell: TableCell
  cellKey: CellKey
  fill: string
  /** Border of the page's own kind. Each cell draws its left and top edge, the last ones close the table. */
  line: string
  isAtBottom: boolean
  isAtRight: boolean
  textWidth: number
  isActive: boolean
  CellText: CellTextView
}

const alignments: Partial<Record<string, CSSProperties['alignItems']>> = {
  Center: 'center',
  Bottom: 'flex-end',
  Right: 'flex-end',
}

export const TableCellView = memo(function TableCellView(props: TableCellViewProps) {
  const { model, cell, cellKey, fill, line, isAtBottom, isAtRight, textWidth, isActive, CellText } = props
  const classes = ['orvu-table-tr-td']
  if (cell.isErasable) classes.push('orvu-table-tr-td-mask')
  if (isActive) classes.push('table-cell-actived')
  const { textLines, verticalTextAlignment } = cell.text.richText
  const isUpright = columnHeight(cell, textWidth) !== undefined
  if (isUpright) classes.push('table-cell-upright')
  // Columns may be longer than the cell is high. The text is seen where it stands in them.
  const place = isUpright ? textLines[0]?.textAlignment : verticalTextAlignment
  return (
    <td
      className={classes.join(' ')}
      rowSpan={cell.rowSpan}
      colSpan={cell.columnSpan}
      data-type="click"
      data-position={cellKey}
      style={{
        background: fill,
        borderLeft: line,
        borderTop: line,
        borderRight: isAtRight ? line : undefined,
        borderBottom: isAtBottom ? line : undefined,
      }}
    >
      <div className="td-div-text" style={{ alignItems: alignments[place ?? ''] }}>
        {cell.remark && <RemarkButton model={model} cell={cell} />}
        <CellText model={model} cell={cell} width={textWidth} />
      </div>
    </td>
  )
})
