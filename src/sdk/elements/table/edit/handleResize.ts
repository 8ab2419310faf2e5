import { clamp } from 'lodash-es'
import { recordStep } from '../../../editing/history/recordStep'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { getResizeLimits } from '../grid/sizes'
import type { LinePosition } from '../records/tableRecords'
import type { TableModel } from '../TableModel'

/** A line between cells on its way, by its distance from the top or left edge of the table. Px. */
export interface MovingLine {
  position: LinePosition
  offset: number
}

interface PressedLine {
  position: LinePosition
  index: number
}

/** Follows the pointer until it lets go; only then the cells change. */
export function handleResize(
  { data, ctrlElement: table }: TableModel,
  { position, index }: PressedLine,
  press: MouseEvent,
  show: (line: MovingLine | undefined) => void,
) {
  table.clearAllTextStatus()
  const { x, y, rows, columnWidths } = data.stateData
  const limits = getResizeLimits({ rows, columnWidths }, position, index, table.TextManager.getLeastRowHeights())
  const placeOf = (event: MouseEvent) => {
    const point = serviceAccessor.slideService.getEventPointInSlide(event)
    return position === 'row' ? point.y - y : point.x - x
  }
  const start = placeOf(press)
  let delta = 0
  const move = (event: MouseEvent) => {
    event.preventDefault()
    delta = Math.round(clamp(placeOf(event) - start, -limits.back, limits.forth))
    show({ position, offset: start + delta })
  }
  const dragging = new AbortController()
  document.addEventListener('mousemove', move, { signal: dragging.signal })
  document.addEventListener(
    'mouseup',
    (event) => {
      event.stopPropagation()
      dragging.abort()
      show(undefined)
      if (delta !== 0) recordStep(() => table.resizeLineEnd(position, index, delta))
    },
    { signal: dragging.signal, capture: true },
  )
  const undoing = serviceAccessor.historyService.giveUpByUndo(() => {
    dragging.abort()
    show(undefined)
  })
  dragging.signal.addEventListener('abort', () => undoing.dispose())
  show({ position, offset: start })
}
