import { sum, sumBy } from 'lodash-es'
import type { Rect } from '../../../kernel/base/PositionInfo'
import {
  heightOf,
  minColumnWidth,
  minRowHeight,
  widthOf,
  type LinePosition,
  type TableCell,
  type TableGrid,
  type TableRow,
} from '../records/tableRecords'
import { isCovered } from './merges'

/** Of a stored padding, what lies between the text and the edge of its cell. */
export const toInnerPadding = (padding: number) => Math.round(padding / 2) - 3

export function scaleColumnWidths(widths: readonly number[], total: number): number[] {
  const scale = total / sum(widths)
  return widths.map((width) => width * scale)
}

/** No column gets too narrow, so together they may end up wider than asked for. */
export function fitColumnWidths(widths: readonly number[], total: number): number[] {
  if (total <= widths.length * minColumnWidth) return widths.map(() => minColumnWidth)
  return total >= sum(widths) ? scaleColumnWidths(widths, total) : distributeWidthChange(widths, total)
}

/** What columns can't spare that are narrow already, the others make up for. A few px may be left over. */
function distributeWidthChange(widths: readonly number[], total: number): number[] {
  const result = [...widths]
  let open = Object.keys(result).map(Number)
  let missing = total - sum(result)
  while (Math.abs(missing) > widths.length && open.length > 0) {
    const scale = 1 + missing / sumBy(open, (index) => result[index])
    for (const index of open) {
      const width = Math.max(result[index] * scale, minColumnWidth)
      missing -= width - result[index]
      result[index] = width
    }
    open = open.filter((index) => result[index] > minColumnWidth)
  }
  return result
}

/** `leastHeights` are those that the texts need. */
export function fitRowHeights(rows: readonly TableRow[], total: number, leastHeights: readonly number[]): number[] {
  if (total < sum(leastHeights)) return [...leastHeights]
  const scale = total / heightOf({ rows })
  return rows.map(({ height }, index) => Math.max(Math.round(height * scale * 100) / 100, leastHeights[index]))
}

/** How far a line between the cells may be dragged, back and forth. Line 0 is the top or left edge of the table. */
export function getResizeLimits(
  grid: TableGrid,
  position: LinePosition,
  line: number,
  leastHeights: readonly number[],
): { back: number; forth: number } {
  const spare = (index: number) =>
    position === 'row' ? grid.rows[index].height - leastHeights[index] : grid.columnWidths[index] - minColumnWidth
  const roomOf = (index: number) => Math.max(Math.round(spare(index)), 0)
  // Lines below the dragged one move along with it, and columns beside it make room.
  const isFree = line > 0 && (position === 'row' || line === grid.columnWidths.length)
  return { back: line > 0 ? roomOf(line - 1) : Infinity, forth: isFree ? Infinity : roomOf(line) }
}

/** What the table is after one of its lines has been dragged. At its top and left edge the table moves too. */
export function applyLineResize(table: TableGrid & Rect, position: LinePosition, line: number, delta: number) {
  if (position === 'row') {
    const row = table.rows[Math.max(line - 1, 0)]
    row.height += line === 0 ? -delta : delta
    row.originHeight = row.height
    if (line === 0) table.y += delta
    table.height = heightOf(table)
    return
  }
  if (line > 0) table.columnWidths[line - 1] += delta
  if (line < table.columnWidths.length) table.columnWidths[line] -= delta
  if (line === 0) table.x += delta
  table.width = widthOf(table)
}

/** How high a row must be for the texts that end in it, when the rows above it have these heights. */
function neededHeight(rows: readonly TableRow[], last: number, heights: readonly number[], needOf: TextNeed): number {
  const needs = rows
    .slice(0, last + 1)
    .flatMap(({ cells }, first) =>
      cells
        .filter((cell) => !isCovered(cell) && first + cell.rowSpan - 1 === last)
        .map((cell) => needOf(cell) - sum(heights.slice(first, last))),
    )
  return Math.max(0, ...needs)
}

/** The height that the text of a cell takes up, with the padding around it. */
export type TextNeed = (cell: TableCell) => number

/** Rows are as high as the user made them, or as their texts need. */
export function fitRowsToTexts(rows: readonly TableRow[], needOf: TextNeed): number[] {
  const heights: number[] = []
  rows.forEach(({ originHeight }, index) =>
    heights.push(Math.max(originHeight, Math.round(neededHeight(rows, index, heights, needOf)))),
  )
  return heights
}

/** How low the user can make each row. */
export function leastRowHeights(rows: readonly TableRow[], needOf: TextNeed): number[] {
  const heights = rows.map(({ height }) => height)
  return rows.map((_, index) => Math.round(neededHeight(rows, index, heights, needOf)) || minRowHeight)
}

/** The width of a cell, merged ones taken whole. */
export function getCellSpanWidth(columnWidths: readonly number[], { columnSpan }: TableCell, colIndex: number): number {
  return sum(columnWidths.slice(colIndex, colIndex + columnSpan))
}
