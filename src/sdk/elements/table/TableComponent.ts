import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import {
  CellSaveInfoParser,
  RowSaveInfoParser,
  RowSkinDetailSaveInfoParser,
  SkinSaveInfoParser,
  TableCellBoundsOutlineExtensionSaveInfoParser,
  TableCellOutlineSaveInfoParser,
  TableCellTextMarginExtensionSaveInfoParser,
  TableSaveInfoParser,
} from './records/tableParsers'
import { tableCreator } from './tableCreator'
import { TableModel } from './TableModel'
import { TablePureRenderer, TableWrapper } from './view/TableWrapper'

export { tableCommands } from './tableCommands'

export const TableComponent: ComponentDescriptor = {
  type: 'Table',
  model: TableModel,
  renderer: TableWrapper,
  pureRenderer: TablePureRenderer,
  saveInfoParser: [
    TableSaveInfoParser,
    SkinSaveInfoParser,
    RowSaveInfoParser,
    CellSaveInfoParser,
    RowSkinDetailSaveInfoParser,
    TableCellBoundsOutlineExtensionSaveInfoParser,
    TableCellOutlineSaveInfoParser,
    TableCellTextMarginExtensionSaveInfoParser,
  ],
  creator: tableCreator,
}
