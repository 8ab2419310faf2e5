import { Emitter } from '../../kernel/base/Emitter'
import type { CellKey } from './records/tableRecords'
import type { TableStatus } from './tableStatus'

/** What hosts hear of all tables of the page. */
class TableEvents {
  readonly tableStateChanged = new Emitter<{ status: TableStatus }>()
  /** Other cells have been chosen; with the keys when it was a range. */
  readonly cellsHaveActive = new Emitter<{ elementId: string; cellKeys?: CellKey[] }>()
  onTableStateChanged = this.tableStateChanged.event
  onCellsHaveActive = this.cellsHaveActive.event
}

export const tableEvents = new TableEvents()
