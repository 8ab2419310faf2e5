import { useRef, type MouseEvent } from 'react'
import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import type { BusinessTextEditor, TextChange } from '../../../text-layer/BusinessTextEditor'
import { EditableText } from '../../../text-layer/EditableText'
import type { RichText } from '../../../text-layer/RichText'
import { ruledPaperConstants } from '../ruledPaperConstants'
import type { RuledPaperModel } from '../RuledPaperModel'
import { halfWidthMarks, writableCharacters } from '../writableCharacters'
import { RuledPaperKeyboardHost } from './RuledPaperKeyboardHost'

const { sidePadding, bottomPadding } = ruledPaperConstants

/** The text's box takes the whole paper, so that a click anywhere on it places the caret. */
export const paperTextBox = (paperWidth: number) => ({
  width: paperWidth,
  padding: sidePadding,
  style: { padding: `0 ${sidePadding}px ${bottomPadding}px` },
})

/** What is written on the paper, in lessons also with the keyboard on the screen. */
export function RuledPaperTextLayer({ model }: { model: RuledPaperModel }) {
  const { data, ctrlElement } = model
  const paper = useRef<HTMLDivElement>(null)
  const isPlaying = !useService(IConfigService).isEditMode()

  const takeEnglishOnly = (editor: BusinessTextEditor) => {
    editor.setIsOnlyPastePlainText(true)
    editor.AcceptingTypeRegex = writableCharacters
  }
  const store = (richText: RichText, change: TextChange) => {
    const mark =
      change && 'InsertedChars' in change && halfWidthMarks[change.InsertedChars.asArray()[0]?.TextCharObject]
    if (!mark) return ctrlElement.write(richText)
    // Replacing the mark is an edit of its own, which stores the text.
    const editor = ctrlElement.getTextEditor()!
    const caret = editor.CaretInfo.CurrentCaretOffset.Clone()
    editor.EditText({ startOffset: change.Offset, length: 1 }, mark)
    editor.CaretInfo.CurrentCaretOffset = caret
  }

  return (
    <div
      ref={paper}
      className="orvu__ruled-paper-text"
      data-click-range={7}
      // A double click places the caret as a single one does. Texts elsewhere are selected by it.
      onMouseDownCapture={(event) => {
        if (event.detail > 1 && !ctrlElement.getTextEditor()!.IsEditable) event.stopPropagation()
      }}
      onDoubleClick={({ nativeEvent }: MouseEvent) => {
        const editor = ctrlElement.getTextEditor()!
        // In the margins its presses have taken the focus away.
        if (editor.IsEditable && editor.TextArea.HasFocus) return
        editor.IsEditable = true
        editor.Focus()
        editor.setCaretOffsetBaseOnMousePos(nativeEvent)
      }}
    >
      <EditableText
        model={model}
        richText={data.getIn('richText')}
        {...paperTextBox(data.get('width') / ctrlElement.getScale())}
        options={{ preventFocusScroll: true }}
        onMount={takeEnglishOnly}
        onEdit={store}
      />
      {isPlaying && <RuledPaperKeyboardHost model={model} paper={paper} />}
    </div>
  )
}
