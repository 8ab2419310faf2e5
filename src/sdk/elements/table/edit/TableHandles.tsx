import { memo } from 'react'
import { sum } from 'lodash-es'
import type { ActiveBlock } from '../grid/choosing'
import { positionOf } from '../grid/cells'
import type { CellKey, LinePosition, TableRow } from '../records/tableRecords'
import type { TableModel } from '../TableModel'

/** What stands around a selected table: handles that choose and insert lines, and the lines to drag. */
export function TableHandles({ model }: { model: TableModel }) {
  const { columnWidths, rows, activeCells, activeBlocks } = model.data.stateData
  const heights = rows.map(({ height }) => height)
  const isAll = activeBlocks.includes('all')
  return (
    <>
      <div
        className={`orvu-table-choose orvu-table-choose-all ${isAll ? 'orvu-table-choose-active' : ''}`}
        data-type="choose"
        data-position="all"
      />
      <LineHandles position="col" sizes={columnWidths} activeCells={activeCells} activeBlocks={activeBlocks} />
      <LineHandles position="row" sizes={heights} activeCells={activeCells} activeBlocks={activeBlocks} />
      <ResizeLinesLayer rows={rows} columnWidths={columnWidths} />
    </>
  )
}

interface LineHandlesProps {
  position: LinePosition
  /** Widths or heights. */
  sizes: readonly number[]
  activeCells: readonly CellKey[]
  activeBlocks: readonly ActiveBlock[]
}

function LineHandles({ position, sizes, activeCells, activeBlocks }: LineHandlesProps) {
  const edge = position === 'row' ? 'top' : 'left'
  const length = position === 'row' ? 'height' : 'width'
  const reached = new Set(
    activeCells.map((key) => (position === 'row' ? positionOf(key).rowIndex : positionOf(key).colIndex)),
  )
  const offsets = edgesOf(sizes)
  return (
    <>
      {sizes.map((size, index) => (
        <div
          // oxlint-disable-next-line react/no-array-index-key -- a handle is nothing but its place
          key={index}
          className={[
            `orvu-table-choose orvu-table-choose-${position}`,
            reached.has(index) && 'orvu-table-choose-reached',
            activeBlocks.includes(`${position}-${index}`) && 'orvu-table-choose-active',
          ]
            .filter(Boolean)
            .join(' ')}
          data-type="choose"
          data-position={position}
          data-value={index}
          style={{ [edge]: offsets[index], [length]: size }}
        />
      ))}
      {offsets.map((offset, index) => (
        <div
          // oxlint-disable-next-line react/no-array-index-key -- a handle is nothing but its place
          key={index}
          className={`orvu-table-insert orvu-table-insert-${position}`}
          data-type="insert"
          data-position={position}
          data-value={index}
          style={{ [edge]: offset }}
        />
      ))}
    </>
  )
}

/** From the first edge, at 0, to the last. */
const edgesOf = (sizes: readonly number[]) => [0, ...sizes.map((_, index) => sum(sizes.slice(0, index + 1)))]

/** Transparent strips on all lines between cells. Merged cells have none inside. */
const ResizeLinesLayer = memo(function ResizeLinesLayer({
  rows,
  columnWidths,
}: {
  rows: readonly TableRow[]
  columnWidths: readonly number[]
}) {
  const tops = edgesOf(rows.map(({ height }) => height))
  const lefts = edgesOf(columnWidths)
  const strips = rows.flatMap(({ cells }, rowIndex) =>
    cells.flatMap((cell, colIndex) => {
      const [left, top] = [lefts[colIndex], tops[rowIndex]]
      const [width, height] = [columnWidths[colIndex], rows[rowIndex].height]
      return [
        !cell.vMerged && { position: 'row', index: rowIndex, style: { left, top, width } },
        !cell.hMerged && { position: 'col', index: colIndex, style: { left, top, height } },
        rowIndex === rows.length - 1 && {
          position: 'row',
          index: rows.length,
          style: { left, top: tops.at(-1), width },
        },
        colIndex === cells.length - 1 && {
          position: 'col',
          index: cells.length,
          style: { left: lefts.at(-1), top, height },
        },
      ].filter((strip) => strip !== false)
    }),
  )
  return (
    <>
      {strips.map(({ position, index, style }) => (
        <div
          key={`${position}-${style.left}-${style.top}`}
          className={`orvu-table-resize orvu-table-resize-${position}`}
          data-type="resize"
          data-position={position}
          data-value={index}
          style={style}
        />
      ))}
    </>
  )
})
