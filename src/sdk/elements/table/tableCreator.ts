import { range } from 'lodash-es'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { ElementSaveInfoCreator } from '../../save-info/elements/ElementSaveInfoParser'
import { newCell } from './grid/cells'
import { tableDefaults } from './records/tableRecords'
import { newTableSkin } from './records/tableSkins'

interface NewTable extends SaveRecord {
  /** How many rows and columns the table has. */
  rowNum: number
  columnNum: number
}

/** In the middle of the slide. Nothing for a table without cells. */
export async function tableCreator(options: NewTable): Promise<SaveRecord | null> {
  const { rowNum, columnNum } = options
  if (!(rowNum > 0 && columnNum > 0)) return null
  const { width, rowHeight, padding, y } = tableDefaults
  return {
    ...ElementSaveInfoCreator(options),
    _type: 'Table',
    x: (serviceAccessor.slideService.getSize().width - width) / 2,
    y,
    width,
    height: rowHeight * rowNum,
    cellHPadding: padding,
    cellVPadding: padding,
    columnWidths: range(columnNum).map(() => width / columnNum),
    skin: newTableSkin(),
    rows: range(rowNum).map(() => ({ _type: 'Row', height: rowHeight, cells: range(columnNum).map(newCell) })),
  }
}
