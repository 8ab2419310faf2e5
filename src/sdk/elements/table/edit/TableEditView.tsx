import { useEffect, useLayoutEffect, useRef, useState, type RefObject } from 'react'
import { recordStep } from '../../../editing/history/recordStep'
import { useIsOnlySelected } from '../../../editing/selection/useIsOnlySelected'
import { useService } from '../../../kernel/di/useService'
import { IElementService } from '../../../kernel/ids/IElementService'
import { bindEvents } from '../../../kernel/utils/bindEvents'
import type { LinePosition } from '../records/tableRecords'
import type { TableController } from '../TableController'
import type { TableModel } from '../TableModel'
import { TableView } from '../view/TableView'
import { dragByFinger } from './dragByFinger'
import { EditedCellText } from './EditedCellText'
import { handleCellClick } from './handleCellClick'
import { handleResize, type MovingLine } from './handleResize'
import { getEventData } from './pressTargets'
import './TableEditView.css'
import { TableHandles } from './TableHandles'
import { handleKeyDown, handlePreviewKeyDown } from './tableKeys'

/** A table while the courseware is edited. Once it is selected, its cells take the pointer and the keys. */
export function TableEditView({ model }: { model: TableModel }) {
  const node = useRef<HTMLDivElement>(null)
  const isSelected = useIsOnlySelected(model.id)
  const isResizing = useFrameResize(model)
  const [movingLine, setMovingLine] = useState<MovingLine>()
  const { ctrlElement } = model

  useTableEvents(node, model, isSelected, setMovingLine)
  useEffect(() => {
    if (!isSelected) return undefined
    return () => {
      ctrlElement.clearAllActive()
      ctrlElement.clearAllTextStatus()
    }
  }, [isSelected, ctrlElement])

  // Texts are measured as they are shown, and new cells may have come.
  useLayoutEffect(() => ctrlElement.TextManager.fitTexts())

  return (
    <div ref={node} className={`edit-orvu-table-wrapper ${isSelected ? 'table-selected' : ''}`}>
      <TableView model={model} CellText={EditedCellText} activeCells={ctrlElement.getActiveCells()} />
      {isSelected && !isResizing && <TableHandles model={model} />}
      {movingLine && <MovingLineView {...movingLine} />}
    </div>
  )
}

function MovingLineView({ position, offset }: MovingLine) {
  const place = position === 'row' ? { top: offset } : { left: offset }
  return <div className={`table-resize-line table-resize-line-${position}`} style={place} />
}

/** The stage listens to native events, so these are native too. */
function useTableEvents(
  node: RefObject<HTMLElement>,
  model: TableModel,
  isSelected: boolean,
  showLine: (line: MovingLine | undefined) => void,
) {
  useEffect(() => {
    if (!isSelected) return undefined
    const table = model.ctrlElement
    const press = (event: MouseEvent) => {
      const target = getEventData(event.target)
      if (target?.type === 'click') {
        const isForRemark = target.isOnRemarkButton && table.getActiveCells().includes(target.key)
        if (!isForRemark) handleCellClick(model, target, event)
        return
      }
      if (!target || event.button !== 0) return
      event.preventDefault()
      if (target.type === 'choose') table.chooseBlock(target)
      else if (target.type === 'insert') handleInsert(table, target.position, target.index)
      else handleResize(model, target, event, showLine)
    }
    const keepFromStage = (event: Event) => event.stopPropagation()
    const isFree = (pressed: EventTarget) => {
      const target = getEventData(pressed)
      return target?.type !== 'click' || !table.TextManager.getEditor(target.key)?.IsEditable
    }
    const stopListening = [
      dragByFinger(node.current!, isFree),
      bindEvents(node.current!, {
        mousedown: { handler: press, options: true },
        keydown: { handler: (event: KeyboardEvent) => handlePreviewKeyDown(table, event), options: true },
      }),
      bindEvents(node.current!, {
        mousedown: { handler: keepFromStage },
        dblclick: { handler: keepFromStage },
        keydown: { handler: (event: KeyboardEvent) => handleKeyDown(table, event) },
      }),
    ]
    return () => stopListening.forEach((stop) => stop())
  }, [node, model, isSelected, showLine])
}

/** The new line is chosen, unless something else is. */
function handleInsert(table: TableController, position: LinePosition, index: number) {
  recordStep(() => {
    table.insertLineAt(position, index)
    if (table.getActiveCells().length === 0) table.chooseBlock({ position, index })
  })
}

/** While its frame is dragged, the table is drawn larger or smaller. Its cells follow at the end. */
function useFrameResize({ id, ctrlElement }: TableModel): boolean {
  const elementService = useService(IElementService)
  const [isResizing, setResizing] = useState(false)
  useEffect(() => {
    const subscriptions = [
      elementService.onBeforeElementResize((event) => {
        if (event.id !== id) return
        setResizing(true)
        ctrlElement.clearAllActive()
        ctrlElement.clearAllTextStatus()
      }),
      elementService.onElementResize((event) => {
        if (event.id !== id) return
        setResizing(false)
        ctrlElement.resizeTable()
      }),
    ]
    return () => subscriptions.forEach((subscription) => subscription.dispose())
  }, [id, ctrlElement, elementService])
  return isResizing
}
