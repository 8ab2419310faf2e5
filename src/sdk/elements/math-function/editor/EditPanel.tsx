import { useService } from '../../../kernel/di/useService'
import { II18ner } from '../../../kernel/ids/II18ner'
import { functionPlotConstants } from '../functionPlotConstants'
import { MathFunctionIcon } from '../MathFunctionIcon'
import type { MathFunctionItem } from '../MathFunctionItem'
import { FormulaInput } from './FormulaInput'
import type { FormulaChange } from './useMathField'

const { maxFunctions } = functionPlotConstants

interface EditPanelProps {
  functions: readonly MathFunctionItem[]
  onAdd(): void
  onDelete(id: string): void
  onChange(id: string, change: FormulaChange): void
  onSelect(id: string): void
  /** Nothing when the pointer leaves. */
  onHover(id?: string): void
}

/** The functions one below the other, each with its field. */
export function EditPanel({ functions, onAdd, onDelete, onChange, onSelect, onHover }: EditPanelProps) {
  const i18n = useService(II18ner)
  const text = (key: string) => i18n.formatMessage(`mathFunc:${key}`)
  return (
    <div className="edit-panel">
      {functions.map((item, index) => (
        <section
          key={item.id}
          className="edit-panel-item"
          onPointerEnter={() => onHover(item.id)}
          onPointerLeave={() => onHover()}
        >
          <header className="edit-panel-item-header">
            {text('expression')} {index + 1}
            <button
              type="button"
              title={text('deleteFunction')}
              aria-label={text('deleteFunction')}
              onClick={() => onDelete(item.id)}
            >
              <MathFunctionIcon type="ic_cancel" />
            </button>
          </header>
          <div className="edit-panel-item-content" style={{ color: item.lineColor }} onFocus={() => onSelect(item.id)}>
            y =
            <FormulaInput item={item} onChange={(change) => onChange(item.id, change)} />
          </div>
        </section>
      ))}
      <button type="button" className="add-function" disabled={functions.length >= maxFunctions} onClick={onAdd}>
        <MathFunctionIcon type="ic_add_function" />
        {text('addFunction')}
        <span>
          ({functions.length}/{maxFunctions})
        </span>
      </button>
    </div>
  )
}
