import { useLayoutEffect, useRef, type CSSProperties } from 'react'
import { serviceAccessor } from '../kernel/di/serviceAccessor'
import type { ElementModel } from '../model/ElementModel'
import { TextEditorEvent } from '../text-engine/values/enums'
import type { ValueChangeEventArgs } from '../text-engine/values/events'
import { BusinessTextEditor, type BusinessTextEditorOptions, type TextEditorHooks } from './BusinessTextEditor'
import { clickToEdit } from './clickToEdit'
import { followTextHeight } from './followTextHeight'
import { recordTextEdits, type StoreText } from './recordTextEdits'
import type { RichText } from './RichText'
import { textBoxStyle, type TextBox } from './RichTextView'
import { textEditableHelper } from './textEditableHelper'
import { textEditorManager } from './textEditorManager'

interface EditableTextProps extends TextBox {
  /** The element that the text belongs to. */
  model: ElementModel
  /** One for each text of an element with several. */
  editorId?: string
  richText: RichText
  /** Put the text into the model here. What changes in the model makes one step of the slide's history. */
  onEdit: StoreText
  /** Read once. Without them a click on the selected element edits its text. */
  hooks?: TextEditorHooks
  options?: BusinessTextEditorOptions
  /** Whether editing begins at once. */
  isEditing?: boolean
  /** Once, before the text is loaded: for filters, default formats and size rules. Answer how to end what you begin. */
  onMount?(editor: BusinessTextEditor): void | (() => void)
  style?: CSSProperties
}

/**
 * The text of an element on a slide that is being edited. The box is read when a text is loaded; an element that is
 * resized sets `Width` and `Height` of its editor.
 */
export function EditableText(props: EditableTextProps) {
  const { model, editorId = model.id, richText, width, height, padding = 0, style } = props
  const host = useRef<HTMLDivElement>(null)
  const latest = useRef(props)

  useLayoutEffect(() => {
    latest.current = props
  })

  useLayoutEffect(() => {
    const { hooks, options, isEditing, onMount } = props
    const editor = new BusinessTextEditor(host.current!, true, isEditing, hooks ?? clickToEdit(model, host.current!), {
      ...options,
      isTextFollowing: true,
    })
    followTextHeight(editor, () => Boolean(latest.current.height))
    textEditorManager.add(editor, editorId)
    textEditableHelper.register(editor, editorId)
    const recording = recordTextEdits(editor, editorId, (...edit) => latest.current.onEdit(...edit))
    const select = () => {
      const { selectionService } = serviceAccessor
      // The text of a locked element may be edited while playing, the element itself stays as it is.
      if (selectionService.isSelectable(model)) selectionService.setSelectedElementIds([model.id])
    }
    editor.on(TextEditorEvent.IsEditableChanged, ({ Value }: ValueChangeEventArgs<boolean>) => {
      if (Value) select()
    })
    if (isEditing) select()
    const unmount = onMount?.(editor)
    editor.initTextProperty(richText, width, height, padding)
    return () => {
      // Stores what an input method was composing, and tells that editing has ended.
      editor.IsEditable = false
      unmount?.()
      recording.dispose()
      textEditableHelper.unRegister(editorId)
      textEditorManager.remove(editorId)
    }
    // An editor lives as long as its view.
    // oxlint-disable-next-line react/exhaustive-deps
  }, [])

  useLayoutEffect(() => {
    // Undo and newer versions of the courseware change the model alone.
    if (textEditorManager.getTextEditor(editorId)?.isShowing(richText)) return
    textEditorManager.updateTextProperty(editorId, { richText, width, height, padding })
  })

  return (
    <div ref={host} className="orvu__super-text" style={{ ...textBoxStyle({ width, height, padding }), ...style }} />
  )
}
