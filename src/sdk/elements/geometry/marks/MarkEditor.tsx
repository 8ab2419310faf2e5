import { useLayoutEffect, useRef } from 'react'
import { BusinessTextEditor } from '../../../text-layer/BusinessTextEditor'
import type { RichText } from '../../../text-layer/RichText'
import { textBoxStyle } from '../../../text-layer/RichTextView'
import { TextEditorEvent } from '../../../text-engine/values/enums'

interface MarkEditorProps {
  richText: RichText
  isEditing: boolean
  onWrite(richText: RichText): void
}

/** Takes a letter or digit, and a second one as its index. */
export function MarkEditor(props: MarkEditorProps) {
  const { richText, isEditing } = props
  const host = useRef<HTMLDivElement>(null)
  const editor = useRef<BusinessTextEditor>(undefined)
  const latest = useRef(props)

  useLayoutEffect(() => {
    latest.current = props
  })

  useLayoutEffect(() => {
    const created = new BusinessTextEditor(host.current!, true)
    editor.current = created
    created.AcceptingTypeRegex = /[a-zA-Z\d]/g
    created.DisableInputMethod = true
    created.MaxLength = 2
    created.on(TextEditorEvent.TextCharsChanged, () => {
      // Once the change is through, and before it is seen.
      if (!created.IsInitializing) queueMicrotask(() => lowerIndex(created))
    })
    created.on('TextBusinessChanged', () => latest.current.onWrite(created.GetBusinessRichText()))
    return () => {
      created.IsEditable = false
      created.unRegisterEvent()
    }
  }, [])

  useLayoutEffect(() => {
    // Undo changes the model alone.
    if (!editor.current!.isShowing(richText)) editor.current!.initTextProperty(richText)
  })

  useLayoutEffect(() => {
    editor.current!.IsEditable = isEditing
    if (isEditing) editor.current!.SetCaretOffsetToDocumentEnd()
  }, [isEditing])

  return <div ref={host} className="orvu__super-text" style={textBoxStyle({})} />
}

function lowerIndex({ DocumentManager, CharCount }: BusinessTextEditor) {
  const format = (variant: 'Normal' | 'Subscript', startOffset: number) =>
    DocumentManager.SetFontVariants(variant, { startOffset, length: 1 })
  if (CharCount > 0) format('Normal', 0)
  if (CharCount > 1) format('Subscript', 1)
}
