import { recordStep } from '../../editing/history/recordStep'
import type { TableController } from '../../elements/table/TableController'
import type { tableCreator } from '../../elements/table/tableCreator'
import { injectable, orvuDepsContainer, type ServiceId } from '../../kernel/di/container'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { ILogService, LoggerName } from '../../kernel/ids/ILogService'
import { addElement } from './addElement'

export const IEditElementTable: ServiceId<V2EditElementTableAdapter> = Symbol('IEditElementTable')

/** Makes tables, and changes the selected ones. */
@injectable()
export class V2EditElementTableAdapter {
  add(options: Parameters<typeof tableCreator>[0]) {
    return addElement('Table', options)
  }

  insert(place: Parameters<TableController['insert']>[0]) {
    changeTables('insert', (table) => table.insert(place))
  }

  delete(lines: Parameters<TableController['delete']>[0]) {
    changeTables('delete', (table) => table.delete(lines))
  }

  mergeCells() {
    changeTables('merge cells', (table) => table.mergeCells())
  }

  splitMerge() {
    changeTables('split merge', (table) => table.splitMerge())
  }

  adjustRowHeight() {
    changeTables('adjust row height', (table) => table.adjustRowHeight())
  }

  adjustColumnWidth() {
    changeTables('adjust column width', (table) => table.adjustColumnWidth())
  }
}

/** One undo step. What goes wrong is only logged. */
function changeTables(name: string, change: (table: TableController) => void) {
  const tables = serviceAccessor.selectionService
    .getSelectedElements()
    .filter(({ ctrlElement }) => ctrlElement.getElementType() === 'Table')
  if (tables.length === 0) return
  try {
    recordStep(() => tables.forEach(({ ctrlElement }) => change(ctrlElement as TableController)))
  } catch (error) {
    orvuDepsContainer.get(ILogService).getLogger(LoggerName.TABLE).error(`table component ${name} error.`, error)
  }
}
