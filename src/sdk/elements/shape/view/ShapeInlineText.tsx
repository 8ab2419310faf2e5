import { useLayoutEffect, useMemo, useRef, type CSSProperties } from 'react'
import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import { colorBrushCreator } from '../../../model/brushes'
import type { BusinessTextEditor } from '../../../text-layer/BusinessTextEditor'
import { EditableText } from '../../../text-layer/EditableText'
import type { RichText } from '../../../text-layer/RichText'
import { RichTextView } from '../../../text-layer/RichTextView'
import { useIsCopy } from '../../../core/element-view/useIsCopy'
import type { ShapeModel } from '../model/ShapeModel'
import type { Thickness } from '../records/ShapeRecord'
import { INLINE_TEXT_PADDING } from '../records/shapeTypes'

const defaultTextRun = { fontSize: 30, foreground: colorBrushCreator('rgba(255, 255, 255,1)'), fontFamily: '微软雅黑' }

const alignments: Record<string, CSSProperties['alignItems']> = { Top: 'start', Bottom: 'end' }

/** The room above counts in full, that on the other sides by half. */
const margins = ({ left, top, right, bottom }: Thickness) => `${top}px ${right / 2}px ${bottom / 2}px ${left / 2}px`

/** The text inside a shape. It may be taller than the shape, but never changes its size. */
export function ShapeInlineText({ model }: { model: ShapeModel }) {
  const isEditMode = useService(IConfigService).isEditMode()
  const isCopy = useIsCopy()
  const { data, ctrlElement } = model
  const { width, height, textWidth, textMargin, textContainerMargin } = data.getSome([
    'width',
    'height',
    'textWidth',
    'textMargin',
    'textContainerMargin',
  ])
  const richText = data.getIn('inlineText')
  const emptyText = useMemo(() => ctrlElement.createInlineText(), [ctrlElement])
  const isEditable = isEditMode && !isCopy
  if (!isEditable && !hasLetters(richText)) return null

  const box = {
    width: textWidth ?? width - 2 * INLINE_TEXT_PADDING,
    style: { margin: margins(textMargin), pointerEvents: 'auto' } satisfies CSSProperties,
  }
  const place = {
    height,
    margin: margins(textContainerMargin),
    alignItems: alignments[richText?.verticalTextAlignment ?? ''] ?? 'center',
    '--shape-width': `${width}px`,
    '--text-shift': `${textContainerMargin.left / 2}px`,
  }
  return (
    <div className={`orvu__shape-text ${isEditable ? 'orvu__shape-text-editable' : ''}`} style={place}>
      {isEditable ? (
        <ShapeTextEditor model={model} richText={richText ?? emptyText} {...box} />
      ) : (
        <RichTextView richText={richText!} {...box} editorId={isCopy ? undefined : model.id} />
      )}
    </div>
  )
}

interface ShapeTextEditorProps {
  model: ShapeModel
  richText: RichText
  width: number
  style: CSSProperties
}

function ShapeTextEditor({ model: { data }, model, width, ...text }: ShapeTextEditorProps) {
  const editor = useRef<BusinessTextEditor>()
  useLayoutEffect(() => {
    const { current } = editor
    if (!current || current.Width === width) return
    current.Width = width
    // It holds where the lines break.
    if (data.getIn('inlineText')) data.set('inlineText', current.GetBusinessRichText())
  }, [data, width])

  return (
    <EditableText
      model={model}
      width={width}
      {...text}
      onMount={(created) => {
        editor.current = created
        created.initDefaultRunProperty(defaultTextRun)
      }}
      onEdit={(changed) => data.set('inlineText', changed)}
    />
  )
}

function hasLetters(richText?: RichText): boolean {
  return richText?.textLines.some(({ textRuns }) => textRuns.some(({ text }) => text?.trim())) ?? false
}
