import { useContext, useLayoutEffect, type CSSProperties } from 'react'
import { ContainerPureContext } from '../../../kernel/container/containerContexts'
import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import { EditableText } from '../../../text-layer/EditableText'
import { RichTextView } from '../../../text-layer/RichTextView'
import { textEditorManager } from '../../../text-layer/textEditorManager'
import type { ShapeModel } from '../model/ShapeModel'
import type { Thickness } from '../records/ShapeRecord'
import { INLINE_TEXT_PADDING } from '../records/shapeTypes'

const alignments: Record<string, CSSProperties['alignItems']> = { Top: 'start', Bottom: 'end' }

/** The room above counts in full, that on the other sides by half. */
const margins = ({ left, top, right, bottom }: Thickness) => `${top}px ${right / 2}px ${bottom / 2}px ${left / 2}px`

/** The text inside a shape. It may be taller than the shape, but never changes its size. */
export function ShapeInlineText({ model }: { model: ShapeModel }) {
  const { isPure } = useContext(ContainerPureContext)
  const isEditMode = useService(IConfigService).isEditMode()
  const { data } = model
  const { width, height, textWidth } = data.getSome(['width', 'height', 'textWidth'])
  const lineWidth = textWidth ?? width - 2 * INLINE_TEXT_PADDING
  useLayoutEffect(() => {
    const editor = textEditorManager.getTextEditor(model.id)
    if (editor) editor.Width = lineWidth
  }, [model, lineWidth])

  const richText = data.getIn('inlineText')
  if (!richText) return null
  const box = {
    width: lineWidth,
    style: { margin: margins(data.getIn('textMargin')), pointerEvents: 'auto' } satisfies CSSProperties,
  }
  return (
    <div
      className="orvu__shape-text"
      style={{
        height,
        margin: margins(data.getIn('textContainerMargin')),
        alignItems: alignments[richText.verticalTextAlignment ?? ''] ?? 'center',
      }}
    >
      {isEditMode && !isPure ? (
        <EditableText
          model={model}
          richText={richText}
          {...box}
          onEdit={(changed) => data.set('inlineText', changed)}
        />
      ) : (
        <RichTextView richText={richText} {...box} editorId={isPure ? undefined : model.id} />
      )}
    </div>
  )
}
