import { sum } from 'lodash-es'
import type { ActiveBlock } from '../grid/choosing'
import { positionOf } from '../grid/cells'
import { heightOf, widthOf, type CellKey, type LinePosition, type TableRow } from '../records/tableRecords'
import type { TableModel } from '../TableModel'

/** What stands around a selected table: handles that choose and insert lines, and the lines to drag. */
export function TableHandles({ model }: { model: TableModel }) {
  const { width, columnWidths, rows, activeCells, activeBlocks } = model.data.stateData
  const sizes = { col: columnWidths, row: rows.map(({ height }) => height) }
  // A table that other programs have stored may be drawn larger or smaller than its cells.
  const scale = width / widthOf({ columnWidths })
  return (
    <div className="table-handles" style={{ width: width / scale, height: heightOf({ rows }), scale: `${scale}` }}>
      <ChooseBlocksLayer sizes={sizes} activeCells={activeCells} activeBlocks={activeBlocks} />
      <InsertPointsLayer sizes={sizes} />
      <ResizeLinesLayer rows={rows} sizes={sizes} />
    </div>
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
    if (activeBlocks.includes(block) || activeBlocks.includes('all')) return 'table-active-block'
    return reached.has(block) ? 'table-choose-block-reached' : ''
  }
  return (
    <>
      <div
        className={`table-choose-block table-all-choose-block ${look('all')}`}
        data-type="choose"
        data-position="all"
      />
      {linePositions.flatMap((position) => {
        const edges = edgesOf(sizes[position])
        return sizes[position].map((size, index) => (
          <div
            key={`${position}-${index}`}
            className={`table-choose-block table-choose-block-${position} ${look(`${position}-${index}`)}`}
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
            className={`table-insert-point table-insert-point-${position}`}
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

/** Transparent strips on the lines between cells. Inside merged cells there are none. */
function ResizeLinesLayer({ rows, sizes }: { rows: readonly TableRow[]; sizes: LineSizes }) {
  const isInsideCell = (position: LinePosition, line: number, place: number) =>
    position === 'row' ? rows[line]?.cells[place].vMerged : rows[place].cells[line]?.hMerged
  return (
    <>
      {linePositions.flatMap((position) => {
        const places = edgesOf(sizes[position === 'row' ? 'col' : 'row'])
        return edgesOf(sizes[position]).flatMap((edge, line) =>
          runsOf(places.slice(1).map((_, place) => !isInsideCell(position, line, place))).map(([first, end]) => {
            const start = places[first]
            const length = places[end] - start
            return (
              <div
                key={`${position}-${line}-${first}`}
                className={`orvu-table-resize orvu-table-resize-${position}`}
                data-type="resize"
                data-position={position}
                data-value={line}
                style={
                  position === 'row'
                    ? { top: edge, left: start, width: length }
                    : { left: edge, top: start, height: length }
                }
              />
            )
          }),
        )
      })}
    </>
  )
}

/** Where each unbroken run of true begins, and the place behind it. */
function runsOf(places: readonly boolean[]): [first: number, end: number][] {
  return places.flatMap((place, index): [number, number][] => {
    if (!place || places[index - 1]) return []
    const end = places.indexOf(false, index)
    return [[index, end < 0 ? places.length : end]]
  })
}
