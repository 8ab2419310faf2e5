import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import type { ElementModel } from '../../model/ElementModel'
import { RemarkController } from '../remark/RemarkController'
import type { TableController } from './TableController'
import type { TableModel } from './TableModel'

const historyRecord = (action: () => void) => serviceAccessor.historyService.doWithRecordAction(action)

const selectedTables = () =>
  serviceAccessor.selectionService
    .getSelectedElements()
    .map(({ ctrlElement }: ElementModel) => ctrlElement as TableController)

const forEachTable = (change: (table: TableController) => void) => () =>
  historyRecord(() => selectedTables().forEach(change))

/** Does nothing unless the table alone is selected. */
const forTheTable = (change: (table: TableController) => void) => () =>
  historyRecord(() => {
    const [table, ...others] = selectedTables()
    if (table && others.length === 0) change(table)
  })

const forEachTableAt =
  <Place>(change: (table: TableController, place: Place) => void) =>
  (place: Place) =>
    forEachTable((table) => change(table, place))()

const forEachCard = (change: (card: RemarkController) => void) => () =>
  historyRecord(() => {
    for (const { ctrlElement } of serviceAccessor.selectionService.getSelectedElements())
      if (ctrlElement instanceof RemarkController) change(ctrlElement)
  })

/** What menus and hosts do with the selected tables. Each command is one undo step. */
export const tableCommands = {
  historyRecord,
  insertRowCommand: forEachTableAt<'upon' | 'below'>((table, place) =>
    table.insert({ position: 'row', direction: place === 'upon' ? 'before' : 'after' }),
  ),
  insertColumnCommand: forEachTableAt<'left' | 'right'>((table, place) =>
    table.insert({ position: 'col', direction: place === 'left' ? 'before' : 'after' }),
  ),
  deleteRowCommand: forTheTable((table) => table.delete({ position: 'row' })),
  deleteColumnCommand: forTheTable((table) => table.delete({ position: 'col' })),
  mergeCellsCommand: forTheTable((table) => table.mergeCells()),
  splitCellCommand: forTheTable((table) => table.splitMerge()),
  addCellsMaskCommand: forTheTable((table) => table.addCellMask()),
  /** Of one cell, or of the chosen ones. */
  removeCellsMaskCommand: ({ ctrlElement }: TableModel, row?: string, column?: string) =>
    historyRecord(() => ctrlElement.removeCellMask(row, column)),
  addRemarkCommand: forTheTable((table) => table.addRemark()),
  removeRemarkCommand: forTheTable((table) => table.removeRemark()),
  /** Of the selected cards. */
  resetRemarkCommand: forEachCard((card) => card.reset()),
  hideRemarkCommand: forEachCard((card) => card.hide()),
  clearCellCommand: forTheTable((table) => table.clearCells()),
  adjustRowHeightCommand: forEachTable((table) => table.adjustRowHeight()),
  adjustColumnWidthCommand: forEachTable((table) => table.adjustColumnWidth()),
}
