/*
 * Shows one text about a word, as a plain view or as an editor when content can be edited. The
 * surrounding layout decides whether the text has a fixed width or grows within limits. Editing
 * state lives in the model and is kept in step both ways: an effect passes changes of the model on
 * to the editor, and a listener reports to the model when the editor starts or stops being
 * editable. Both directions compare editor ids, so that one text doesn't end the editing of
 * another.
 */
import { clamp } from 'lodash-es'
import { useContext, useEffect } from 'react'
import { CaretInfoEvent, TextEditorEvent } from '../../../text-engine/values/enums'
import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import type { ValueChangeEventArgs } from '../../../text-engine/values/events'
import type { BusinessTextEditor, TextEditorHooks } from '../../../text-layer/BusinessTextEditor'
import { EditableText } from '../../../text-layer/EditableText'
import type { RichText } from '../../../text-layer/RichText'
import { richTextSaveInfoCreator } from '../../../text-layer/richTextSaveInfoCreator'
import { RichTextView } from '../../../text-layer/RichTextView'
import { scrollToCaret } from '../../../text-layer/scrollToCaret'
import { textEditorManager } from '../../../text-layer/textEditorManager'
import { contentTextColor, type EnglishWordContentType } from '../wordContent'
import { useCanEditContent } from './useCanEditContent'
import { WordCardLayoutContext, type WordCardLayout } from './WordCardLayoutContext'
import type { WordElementProps } from './WordElementModel'

interface WordContentTextProps extends WordElementProps {
  type: EnglishWordContentType
  index?: number
  /** Room that the text leaves beside itself. */
  horizontalPadding: number
  /** Shown in place of an empty text. */
  placeholder: string
}

/**
 * The view and the editor share this value, so the text keeps its place when one replaces the
 * other.
 */
const PADDING = 5
const LEAST_WIDTH = 340
const GREATEST_WIDTH = 750

/** Latin and Chinese letters with their punctuation. */
const acceptedCharacters = /[\s -~¥À-ÿ\u2000-\u206F\u3000-\u303F\u4E00-\u9FA5\uFF00-\uFFEF]/g

function textBox(layout: WordCardLayout, horizontalPadding: number) {
  // On a page the width is fixed: a text width of 600 with a padding of 40 leaves 560, and only
  // the height follows the text. No limits need to be set then.
  if ('textWidth' in layout)
    return { sizeToContent: 'Height', width: layout.textWidth - horizontalPadding, limitWidth() {} } as const
  const limitWidth = (editor: BusinessTextEditor) => {
    const maxWidth = GREATEST_WIDTH - horizontalPadding
    editor.MaxWidth = maxWidth
    // The text is at least as wide as the header allows, within bounds. With a padding of 40 the
    // maximum is 710: a header of 500 gives a minimum of 460, and one of 300 gives 260, which is
    // raised to 340.
    editor.MinWidth = clamp(layout.getHeaderWidth() - horizontalPadding, LEAST_WIDTH, maxWidth)
  }
  return { sizeToContent: 'WidthAndHeight', width: undefined, limitWidth } as const
}

/** One of the texts about a word. A double-click edits it. */
export function WordContentText({ model, type, index = 0, horizontalPadding, placeholder }: WordContentTextProps) {
  const canEdit = useCanEditContent()
  const isEditMode = useService(IConfigService).isEditMode()
  const { sizeToContent, width, limitWidth } = textBox(useContext(WordCardLayoutContext), horizontalPadding)
  // An index without a stored text gets an empty one, so the placeholder can appear and typing has
  // somewhere to start.
  const stored = model.ctrlElement.getTexts(type)[index] ?? richTextSaveInfoCreator({})
  // Sets the sizing on a copy and leaves the stored text untouched.
  const richText = { ...stored, sizeToContent }
  if (!canEdit)
    return (
      <div className="orvu__word-text">
        <RichTextView richText={richText} width={width} padding={PADDING} onMount={limitWidth} />
        {isEditMode && !richText.text && <span className="placeholder">{placeholder}</span>}
      </div>
    )
  return (
    <WordContentTextEditor
      model={model}
      editorId={model.ctrlElement.getEditorId(type, index)}
      richText={richText}
      width={width}
      placeholder={placeholder}
      onMount={limitWidth}
      onEdit={(changed) => model.ctrlElement.setText(type, index, changed)}
    />
  )
}

interface TextEditorProps extends WordElementProps {
  editorId: string
  richText: RichText
  width?: number
  placeholder: string
  onMount(editor: BusinessTextEditor): void
  onEdit(richText: RichText): void
}

function WordContentTextEditor({ model, editorId, richText, width, placeholder, onMount, onEdit }: TextEditorProps) {
  const { ctrlElement, data } = model
  // Both conditions are needed: the card as a whole is being edited, and this is the text it is
  // edited in.
  const isActive = data.getIn('isEditing') && ctrlElement.getTextEditorId() === editorId

  // Buttons, undo and redo begin and end editing in the model.
  useEffect(() => {
    // Relies on `EditableText` having registered its editor under this id before the effect runs.
    const editor = textEditorManager.getTextEditor(editorId)!
    // Stops the circle of editor event, model change and effect. It also means that an editor
    // opened by a double-click, which is editable already, keeps its caret where the click put it.
    if (editor.IsEditable === isActive) return
    editor.IsEditable = isActive
    // Reached when the model began the editing, for example by the button, so there is no click
    // position to use.
    if (isActive) editor.SetCaretOffsetToDocumentEnd()
  }, [editorId, isActive])

  const prepare = (editor: BusinessTextEditor) => {
    // When editing moves from one text to another, the model may already name the new one as the
    // old editor closes. The id check then keeps the old editor from ending the new editing.
    const followEditing = ({ Value }: ValueChangeEventArgs<boolean>) => {
      if (Value) ctrlElement.updateEditingStatus(true, editorId)
      else if (ctrlElement.getTextEditorId() === editorId) ctrlElement.updateEditingStatus(false)
    }
    // Scrolls only while editing, so that caret changes in a text at rest don't move the content.
    const followCaret = () => editor.IsEditable && scrollToCaret(editor, '.content')
    editor.AcceptingTypeRegex = acceptedCharacters
    editor.setIsOnlyPastePlainText(true)
    editor.on(TextEditorEvent.IsEditableChanged, followEditing)
    editor.CaretInfo.on(CaretInfoEvent.BoundsChanged, followCaret)
    onMount(editor)
    // Takes off both listeners with the same function objects that were registered above.
    return () => {
      editor.remove(TextEditorEvent.IsEditableChanged, followEditing)
      editor.CaretInfo.remove(CaretInfoEvent.BoundsChanged, followCaret)
    }
  }
  return (
    <div className="orvu__word-text">
      <EditableText
        model={model}
        editorId={editorId}
        richText={richText}
        width={width}
        padding={PADDING}
        hooks={editingHooks(editorId)}
        options={{ preventFocusScroll: true }}
        onMount={prepare}
        onEdit={onEdit}
      />
      {!richText.text && !isActive && <span className="placeholder">{placeholder}</span>}
    </div>
  )
}

/**
 * Narrows how editing starts: neither Enter nor another key opens the text, which leaves the
 * double-click and the model.
 */
function editingHooks(editorId: string): TextEditorHooks {
  /** What is typed next doesn't look like the phrase or the word before it. */
  const resetTypingStyle = () =>
    textEditorManager.setEditingEditableProperty(editorId, { foreground: contentTextColor, bold: false })
  return {
    canEnterEditWhenPressEnter: () => false,
    canEnterEditWhenKeyPress: () => false,
    onCaptureEnterKeyDown: resetTypingStyle,
    onCaptureEnterBackspace: resetTypingStyle,
    afterEnterEditByDblClick() {
      const editor = textEditorManager.getTextEditor(editorId)!
      // Remembered now, because the selection that follows the double-click would move the caret.
      const caret = editor.CaretInfo.CurrentCaretOffset
      // The double-click also selects the whole text.
      setTimeout(() => {
        // Runs in a later task, once the whole text has been selected. The selection is cleared
        // first, and then the caret goes back to where the double-click put it.
        editor.DocumentManager.ClearSelection()
        editor.CaretInfo.CurrentCaretOffset = caret
      })
    },
  }
}
