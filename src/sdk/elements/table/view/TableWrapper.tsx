import { useRef, type MouseEvent } from 'react'
import { useIsShadowCopy } from '../../../core/element-view/ShadowCopy'
import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import { watchPress, type PressWatch } from '../../../kernel/utils/watchPress'
import { TableEditView } from '../edit/TableEditView'
import { getEventData } from '../edit/pressTargets'
import { getCell, positionOf } from '../grid/cells'
import { tableCommands } from '../tableCommands'
import type { TableModel } from '../TableModel'
import { PlayedCellText, PureCellText } from './CellText'
import { TableView } from './TableView'

export function TableWrapper({ model }: { model: TableModel }) {
  const isEditing = useService(IConfigService).isEditMode()
  if (useIsShadowCopy()) return <TablePureRenderer model={model} />
  return isEditing ? <TableEditView model={model} /> : <PlayedTable model={model} />
}

function PlayedTable({ model }: { model: TableModel }) {
  const press = useRef<PressWatch>()
  const uncover = ({ target }: MouseEvent) => {
    if (!press.current?.isClick()) return
    const cell = getEventData(target)
    if (cell?.type !== 'click' || !getCell(model.data.getIn('rows'), cell.key).isErasable) return
    const { rowIndex, colIndex } = positionOf(cell.key)
    tableCommands.removeCellsMaskCommand(model, String(rowIndex), String(colIndex))
  }
  return (
    // Not before the click has ended, or it would also follow a link below the mask.
    <div onMouseDown={({ nativeEvent }) => (press.current = watchPress(nativeEvent))} onClick={uncover}>
      <TableView model={model} CellText={PlayedCellText} />
    </div>
  )
}

/** For thumbnails and previews. */
export function TablePureRenderer({ model }: { model: TableModel }) {
  return <TableView model={model} CellText={PureCellText} />
}
