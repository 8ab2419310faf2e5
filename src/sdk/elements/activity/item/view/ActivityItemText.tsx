/*
 * Draws what an item says: its text in an editor or for reading only, and its formula if it has
 * one. The editor appears just in edit mode and outside copies; elsewhere the reading view takes
 * over. Both get the same mount callback, so the caller hears the drawn height either way. Edits
 * and new line widths go back into the item's `text`, which is the first place the next render
 * reads from.
 */
import { useLayoutEffect, useRef, type CSSProperties } from 'react'
import { StaticMathFormula } from '../../../formula/view/StaticMathFormula'
import { useService } from '../../../../kernel/di/useService'
import { IConfigService } from '../../../../kernel/ids/IConfigService'
import { pound2FormulaPx } from '../../../../kernel/utils/pound2FormulaPx'
import type { BusinessTextEditor } from '../../../../text-layer/BusinessTextEditor'
import { EditableText } from '../../../../text-layer/EditableText'
import type { RichText } from '../../../../text-layer/RichText'
import { RichTextView } from '../../../../text-layer/RichTextView'
import { useIsCopy } from '../../../../core/element-view/useIsCopy'
import { TextEditorEvent } from '../../../../text-engine/values/enums'
import type { Size as TextSize } from '../../../../text-engine/values/geometry'
import { ChemicalLatexView } from '../../../chemical-formula/ChemicalLatexView'
import type { ActivityItemModel } from '../ActivityItemModel'

const defaultPadding = 10
const defaultFormulaSize = 26

interface ActivityItemTextProps {
  model: ActivityItemModel
  /** In place of the item's own text. */
  richText?: RichText
  /** Each time the text has been drawn. Height in px. */
  onDraw?(height: number): void
}

/** The text of an item, or its formula. */
export function ActivityItemText({ model, richText = textOf(model), onDraw }: ActivityItemTextProps) {
  const isEditMode = useService(IConfigService).isEditMode()
  const isCopy = useIsCopy()
  const { width, height } = model.data.fullSize
  const padding = model.data.get('horizontalPadding') || defaultPadding
  const text = richText && { richText, width: width - 2 * padding }
  const followText = (editor: BusinessTextEditor) => {
    editor.on(TextEditorEvent.RenderCompletedEvent, ({ Height }: TextSize) => onDraw?.(Height))
  }
  // The editor is mounted for an empty text too, so there is something to type into. The reading
  // view is left out when the text is only white space.
  return (
    <div className="activity-item-text" style={{ width, height, ...getTextAlignStyle(model) }}>
      {text && isEditMode && !isCopy && <ItemTextEditor model={model} {...text} onMount={followText} />}
      {text && (!isEditMode || isCopy) && richText.text?.trim() && <RichTextView {...text} onMount={followText} />}
      <ItemFormula model={model} />
    </div>
  )
}

/**
 * Edits are written to `text` alone. An item that came with just `richText` is therefore read from
 * `text` after its first edit.
 */
const textOf = ({ data }: ActivityItemModel) => data.getIn('text') ?? data.getIn('richText')

/**
 * Center, Stretch and unknown values have no entry here and fall back to the centre.
 */
const alignments: Record<string, string> = { Top: 'start', Bottom: 'end' }

/** Text that doesn't fit begins at the top. */
function getTextAlignStyle({ data }: ActivityItemModel): CSSProperties {
  const { textVerticalAlignment = 'Center', textVerticalOffset: offset = 0 } = data.getSome([
    'textVerticalAlignment',
    'textVerticalOffset',
  ])
  return {
    alignContent: `safe ${alignments[textVerticalAlignment] ?? 'center'}`,
    ...(textVerticalAlignment === 'Bottom' ? { paddingBottom: offset } : { paddingTop: offset }),
  }
}

interface ItemTextEditorProps {
  model: ActivityItemModel
  richText: RichText
  width: number
  onMount(editor: BusinessTextEditor): void
}

function ItemTextEditor({ model, richText, width, onMount }: ItemTextEditorProps) {
  const { data, ctrlElement } = model
  const editor = useRef<BusinessTextEditor>()
  const canEdit = ctrlElement.canEdit()

  useLayoutEffect(() => {
    const { current } = editor
    if (!current) return
    // Losing the permission also ends editing that is under way. Getting it back only sets
    // `CanEditable`, so editing doesn't start by itself.
    if (!canEdit) current.IsEditable = false
    current.CanEditable = canEdit
  }, [canEdit])

  useLayoutEffect(() => {
    const { current } = editor
    // Equal widths stop here, so a mere render doesn't write to the data. When an item with the
    // default padding grows from 300 to 500, the editor goes from 280 to 480 and the text it
    // returns is stored.
    if (!current || current.Width === width) return
    data.set('text', current.changeWidth(width))
  }, [data, width])

  const prepare = (created: BusinessTextEditor) => {
    editor.current = created
    onMount(created)
    // Size and colour come from the first line's default run, and stay undefined when there is no
    // line. The font family is Arial whatever the text says.
    const { fontSize, foreground } = richText.textLines[0]?.defaultRunProperty ?? {}
    created.initDefaultRunProperty({ fontSize, foreground, fontFamily: 'Arial' })
  }
  return (
    <EditableText
      model={model}
      richText={richText}
      width={width}
      onMount={prepare}
      onEdit={(changed) => data.set('text', changed)}
    />
  )
}

export function ItemFormula({ model }: { model: ActivityItemModel }) {
  const formula = model.ctrlElement.getFormula()
  if (!formula) return null
  const { mathML, foreground } = formula
  // The formula takes its size from the first line of the item's text. Without one, 0 is
  // converted, and a falsy result gives way to 26.
  const { fontSize = 0 } = textOf(model)?.textLines[0]?.defaultRunProperty ?? {}
  const style = { fontSize: pound2FormulaPx(fontSize) || defaultFormulaSize }
  const view = { formulaId: model.id, color: foreground?.color, style }
  return formula._type === 'ChemicalFormula' ? (
    <ChemicalLatexView {...view} chemicalFormula={mathML} />
  ) : (
    <StaticMathFormula {...view} mathML={mathML} />
  )
}
