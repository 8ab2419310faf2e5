import { useService } from '../../../kernel/di/useService'
import { II18ner } from '../../../kernel/ids/II18ner'
import { functionPlotConstants } from '../functionPlotConstants'
import { MathFunctionIcon } from '../MathFunctionIcon'
import type { MathFunctionItem } from '../MathFunctionItem'
import { FormulaInput } from './FormulaInput'
import type { FormulaChange } from './useMathField'

const { maxNum } = functionPlotConstants

interface FunctionHandlers {
  onDelete(id: string): void
  onChange(id: string, change: FormulaChange): void
  onSelect(id: string): void
  /** Nothing when the pointer leaves. */
  onHover(id?: string): void
}

interface EditPanelProps extends FunctionHandlers {
  mathFunctions: readonly MathFunctionItem[]
  /** The dialog around it has opened. */
  isShown: boolean
  onAdd(): void
}

/** The functions one below the other, each with its field. */
export function EditPanel({ mathFunctions, isShown, onAdd, ...handlers }: EditPanelProps) {
  const i18n = useService(II18ner)
  return (
    <div className="edit-panel">
      {mathFunctions.map((item, index) => (
        <EditPanelItem key={item.id} item={item} isShown={isShown} position={index + 1} {...handlers} />
      ))}
      <button type="button" className="add-function" disabled={mathFunctions.length >= maxNum} onClick={onAdd}>
        <MathFunctionIcon type="ic_add_function" />
        {i18n.formatMessage('mathFunc:addFunction')}
        <span>
          ({mathFunctions.length}/{maxNum})
        </span>
      </button>
    </div>
  )
}

interface EditPanelItemProps extends FunctionHandlers {
  item: MathFunctionItem
  isShown: boolean
  position: number
}

function EditPanelItem({ item, isShown, position, onDelete, onChange, onSelect, onHover }: EditPanelItemProps) {
  const i18n = useService(II18ner)
  const deleteText = i18n.formatMessage('mathFunc:deleteFunction')
  return (
    <section className="edit-panel-item" onPointerEnter={() => onHover(item.id)} onPointerLeave={() => onHover()}>
      <header className="edit-panel-item-header">
        {i18n.formatMessage('mathFunc:expression')} {position}
        <button type="button" title={deleteText} aria-label={deleteText} onClick={() => onDelete(item.id)}>
          <MathFunctionIcon type="ic_cancel" />
        </button>
      </header>
      <div className="edit-panel-item-content" style={{ color: item.lineColor }} onFocus={() => onSelect(item.id)}>
        y =
        <FormulaInput item={item} isShown={isShown} onChange={(change) => onChange(item.id, change)} />
      </div>
    </section>
  )
}
