import { round } from 'lodash-es'
import type { BusinessTextEditor } from '../../../text-layer/BusinessTextEditor'
import type { RichText } from '../../../text-layer/RichText'
import { RichTextView } from '../../../text-layer/RichTextView'
import { TextEditorEvent } from '../../../text-engine/values/enums'
import type { TextModel } from '../TextModel'
import { textPadding } from '../textRecords'

interface TextViewRendererProps {
  model: TextModel
  richText: RichText
  /** Whether the element itself is drawn elsewhere. */
  isCopy: boolean
}

/** A text that is only looked at. It keeps its lines when the element is made larger or smaller. */
export function TextViewRenderer({ model, richText, isCopy }: TextViewRendererProps) {
  const { data, ctrlElement } = model
  const scale = ctrlElement.getTextScale()
  const { width, height } = data.getSome(['width', 'height'])

  const showMasks = (editor: BusinessTextEditor) =>
    editor.on(TextEditorEvent.RenderCompletedEvent, () => {
      // A copy may be all there is of a slide that has not been shown yet.
      if (!isCopy || !data.getIn('originMaskClipPath'))
        ctrlElement.ctrlTextMask.updateOutlines({ editor, scale: ctrlElement.getTextScale() })
    })
  return (
    <RichTextView
      richText={richText}
      // Rounded, so that the text isn't laid out anew for each step of a resize.
      width={round(width / scale, 2)}
      height={round(height / scale, 2)}
      padding={textPadding}
      editorId={isCopy ? undefined : model.id}
      onMount={showMasks}
      style={scale === 1 ? undefined : { transform: `scale(${scale})`, transformOrigin: 'left top' }}
    />
  )
}
