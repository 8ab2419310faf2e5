import { memo } from 'react'
import { sum } from 'lodash-es'
import type { ActiveBlock } from '../grid/choosing'
import { positionOf } from '../grid/cells'
import type { CellKey, LinePosition, TableGrid } from '../records/tableRecords'
import type { TableModel } from '../TableModel'

/** What stands around a selected table: handles that choose and insert lines, and the lines to drag. */
export function TableHandles({ model }: { model: TableModel }) {
  const { columnWidths, rows, activeCells, activeBlocks } = model.data.stateData
  const sizes = { col: columnWidths, row: rows.map(({ height }) => height) }
  return (
    <>
      <ChooseBlocksLayer sizes={sizes} activeCells={activeCells} activeBlocks={activeBlocks} />
      <InsertPointsLayer sizes={sizes} />
      <ResizeLinesLayer rows={rows} columnWidths={columnWidths} />
    </>
  )
}

/** The widths of the columns and the heights of the rows. */
type LineSizes = Record<LinePosition, readonly number[]>

const linePositions: LinePosition[] = ['col', 'row']

interface ChooseBlocksLayerProps {
  sizes: LineSizes
  activeCells: readonly CellKey[]
  activeBlocks: readonly ActiveBlock[]
}

/** Bars beside the lines, and a square in the corner for the whole table. */
function ChooseBlocksLayer({ sizes, activeCells, activeBlocks }: ChooseBlocksLayerProps) {
  const reached = new Set(
    activeCells.map(positionOf).flatMap(({ rowIndex, colIndex }) => [`row-${rowIndex}`, `col-${colIndex}`]),
  )
  const look = (block: ActiveBlock) => {
    if (activeBlocks.includes(block) || activeBlocks.includes('all')) return 'orvu-table-choose-active'
    return reached.has(block) ? 'orvu-table-choose-reached' : ''
  }
  return (
    <>
      <div
        className={`orvu-table-choose orvu-table-choose-all ${look('all')}`}
        data-type="choose"
        data-position="all"
      />
      {linePositions.flatMap((position) => {
        const edges = edgesOf(sizes[position])
        return sizes[position].map((size, index) => (
          <div
            key={`${position}-${index}`}
            className={`orvu-table-choose orvu-table-choose-${position} ${look(`${position}-${index}`)}`}
            data-type="choose"
            data-position={position}
            data-value={index}
            style={position === 'row' ? { top: edges[index], height: size } : { left: edges[index], width: size }}
          />
        ))
      })}
    </>
  )
}

/** Dots between the bars. Each adds a line there. */
function InsertPointsLayer({ sizes }: { sizes: LineSizes }) {
  return (
    <>
      {linePositions.flatMap((position) =>
        edgesOf(sizes[position]).map((edge, index) => (
          <div
            key={`${position}-${index}`}
            className={`orvu-table-insert orvu-table-insert-${position}`}
            data-type="insert"
            data-position={position}
            data-value={index}
            style={position === 'row' ? { top: edge } : { left: edge }}
          />
        )),
      )}
    </>
  )
}

/** From the first edge, at 0, to the last. */
const edgesOf = (sizes: readonly number[]) => [0, ...sizes.map((_, index) => sum(sizes.slice(0, index + 1)))]

/** Transparent strips on all lines between cells. Merged cells have none inside. */
const ResizeLinesLayer = memo(function ResizeLinesLayer({
  rows,
  columnWidths,
}: Pick<TableGrid, 'rows' | 'columnWidths'>) {
  const tops = edgesOf(rows.map(({ height }) => height))
  const lefts = edgesOf(columnWidths)
  return (
    <>
      {tops.flatMap((top, row) =>
        columnWidths.map((width, column) =>
          rows[row]?.cells[column].vMerged ? null : (
            <div
              key={`row-${row}-${column}`}
              className="orvu-table-resize orvu-table-resize-row"
              data-type="resize"
              data-position="row"
              data-value={row}
              style={{ left: lefts[column], top, width }}
            />
          ),
        ),
      )}
      {lefts.flatMap((left, column) =>
        rows.map(({ cells, height }, row) =>
          cells[column]?.hMerged ? null : (
            <div
              key={`col-${row}-${column}`}
              className="orvu-table-resize orvu-table-resize-col"
              data-type="resize"
              data-position="col"
              data-value={column}
              style={{ left, top: tops[row], height }}
            />
          ),
        ),
      )}
    </>
  )
})
