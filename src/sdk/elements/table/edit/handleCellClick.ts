import { throttle } from 'lodash-es'
import { positionOf, type CellPosition } from '../grid/cells'
import { CalcPoint, CalcRange } from '../grid/choosing'
import { tableEvents } from '../tableEvents'
import type { TableModel } from '../TableModel'
import type { CellKey } from '../records/tableRecords'
import { getEventData } from './pressTargets'

const moveIntervalMs = 50

interface PressedCell {
  key: CellKey
  node: HTMLElement
}

/**
 * A press chooses the cell, and a drag those that it reaches. With Shift the cells up to the pressed one are chosen. A
 * click on the one chosen cell edits its text.
 */
export function handleCellClick({ id, ctrlElement: table }: TableModel, { key, node }: PressedCell, event: MouseEvent) {
  const chosen = table.getActiveCells()
  const isContextMenu = event.button === 2
  if (event.button !== 0 && !isContextMenu) return
  const start = placeOf(event, { key, node })

  if (event.shiftKey && chosen.length > 0) {
    event.preventDefault()
    event.stopPropagation()
    const cellKeys = CalcRange(table.getRows(), start, positionOf(chosen[0]))
    table.setActiveCells(cellKeys)
    table.updateStatus()
    tableEvents.cellsHaveActive.fire({ elementId: id, cellKeys })
    return
  }

  const wasOnlyChosen = chosen.length === 1 && chosen[0] === key
  // The menu is for all chosen cells.
  if (!wasOnlyChosen && !(isContextMenu && chosen.includes(key))) {
    table.setActiveCells([key])
    // Hosts hear of it, and read the formats of the chosen cells.
    table.clearAllTextStatus()
  }
  // The text sees only presses that are for it.
  if (!wasOnlyChosen) event.stopPropagation()
  if (isContextMenu) document.addEventListener('mouseup', focusChosen, { once: true })
  else followDrag()

  function followDrag() {
    const dragging = new AbortController()
    const extend = throttle((move: MouseEvent) => {
      const target = getEventData(move.target)
      if (dragging.signal.aborted || target?.type !== 'click' || target.key === key) return
      if (node.closest('table')?.contains(target.node))
        table.setActiveCells(CalcRange(table.getRows(), start, placeOf(move, target)))
    }, moveIntervalMs)
    document.addEventListener('mousemove', extend, { signal: dragging.signal })
    document.addEventListener(
      'mouseup',
      (release) => {
        extend.flush()
        dragging.abort()
        finish(release)
      },
      { signal: dragging.signal },
    )
  }

  function finish(release: MouseEvent) {
    const [first, ...others] = table.getActiveCells()
    if (others.length > 0) table.clearAllTextStatus()
    if (wasOnlyChosen && others.length === 0) table.TextManager.enterEdit(first, release)
    else focusChosen()
    table.updateStatus()
  }

  /** What is typed next goes into the cell. */
  function focusChosen() {
    const [first] = table.getActiveCells()
    if (first) table.TextManager.focusEditor(first)
  }

  function placeOf(pointer: MouseEvent, cell: PressedCell): CellPosition {
    return CalcPoint(table.getRows(), cell.key, pointer, cell.node.getBoundingClientRect())
  }
}
