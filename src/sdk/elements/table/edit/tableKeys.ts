import type { BusinessTextEditor } from '../../../text-layer/BusinessTextEditor'
import { cellKey, getCell, positionOf } from '../grid/cells'
import { findMergeMain } from '../grid/merges'
import type { CellKey, TableRow } from '../records/tableRecords'
import { tableCommands } from '../tableCommands'
import type { TableController } from '../TableController'

type Direction = 'left' | 'up' | 'right' | 'down'

const directions: Partial<Record<string, Direction>> = {
  Tab: 'right',
  ArrowLeft: 'left',
  ArrowUp: 'up',
  ArrowRight: 'right',
  ArrowDown: 'down',
}

/** Before the text sees the key: Tab and the arrows lead from cell to cell. */
export function handlePreviewKeyDown(table: TableController, event: KeyboardEvent) {
  const direction = directions[event.code]
  const [chosen] = table.getActiveCells()
  if (!direction || !chosen || event.isComposing || event.ctrlKey || event.metaKey || event.altKey) return
  const isTab = event.code === 'Tab'
  // Shift with an arrow selects text.
  if (event.shiftKey && !isTab) return
  const editor = table.TextManager.getEditor(chosen)
  const isForText = !isTab && editor !== undefined && staysInText(editor, direction)
  const hasMoved = !isForText && cellNavigate(table, chosen, direction)
  if (!hasMoved && !isTab) return
  event.preventDefault()
  event.stopPropagation()
}

/** False when there is no cell that way. */
function cellNavigate(table: TableController, from: CellKey, direction: Direction): boolean {
  const next = nextCell(table.getRows(), from, direction)
  if (!next) return false
  table.TextManager.clearAllTextStatus()
  table.setActiveCells([next])
  table.TextManager.focusEditor(next)
  table.TextManager.enterEdit(next)
  return true
}

/** While a text is edited, its caret moves first. */
function staysInText(editor: BusinessTextEditor, direction: Direction): boolean {
  if (!editor.IsEditable) return false
  const caret = editor.GetSpecialCaretPositionByCaretOffset()
  switch (direction) {
    case 'left':
      return !caret.isDocumentStart
    case 'right':
      return !caret.isDocumentEnd
    case 'up':
      return !caret.isDocumentFirstLine
    case 'down':
      return !caret.isDocumentLastLine
  }
}

/** Row by row at the sides. Nothing beyond the first and the last cell. */
function nextCell(rows: readonly TableRow[], key: CellKey, direction: Direction): CellKey | undefined {
  const { rowIndex, colIndex } = positionOf(key)
  const { rowSpan, columnSpan } = getCell(rows, key)
  const columns = rows[rowIndex].cells.length
  const targets = {
    left: colIndex > 0 ? [rowIndex, colIndex - 1] : [rowIndex - 1, columns - 1],
    right: colIndex + columnSpan < columns ? [rowIndex, colIndex + columnSpan] : [rowIndex + rowSpan, 0],
    up: [rowIndex - 1, colIndex],
    down: [rowIndex + rowSpan, colIndex],
  }
  const [row, column] = targets[direction]
  if (!rows[row]) return undefined
  const main = findMergeMain(rows, { rowIndex: row, colIndex: column })
  return cellKey(main.rowIndex, main.colIndex)
}

/** After the text, which keeps the keys that edit it. */
export function handleKeyDown(table: TableController, event: KeyboardEvent) {
  if (!['Backspace', 'Delete'].includes(event.code) || table.getActiveCells().length === 0) return
  event.stopPropagation()
  tableCommands.clearCellCommand()
}
