import { ClipboardHelper } from '../clipboard/ClipboardHelper'
import type { TextArea } from './TextArea'
import type { RichTextSaveInfo } from '../saving/saveRecords'
import { SimpleSegment } from '../text/segments'
import { TextUtil } from '../text/TextUtil'
import { EditorDefaults } from '../values/constants'
import { engineOs } from '../values/engineOs'
import type { RunUnderline } from '../values/enums'
import { inputMethodKeyCode } from './HotKeyHandler'
import { PasteText } from './pasteText'

/** Some input methods send the text of a finished composition once more. */
const repeatedInputMs = 80
const backspaceDelayMs = 20

const typedKeys: Partial<Record<string, string>> = { Enter: EditorDefaults.NewLine, Tab: EditorDefaults.Tab }

/**
 * Turns what happens in the input field of an editor into edits. A composition is shown in the text while it goes on:
 * each update replaces what the last one wrote, and the commit does so once more.
 */
export class EditHandler {
  /** Sees each key first. False means that the key is used up. */
  KeyDownCallBack?: (event: KeyboardEvent) => boolean
  private readonly textArea: TextArea
  private readonly field: HTMLTextAreaElement
  private isComposing = false
  /** Where the composition's text begins, while some of it stands in the document. */
  private compositionStart?: number
  /** What the underline of the current formatting was, while a composition has it marked. */
  private lastUnderline?: RunUnderline
  private lastData?: string
  private compositionendTimeSpan?: number
  private isInputChar = false
  private isBackspaceKeydownFlag = false
  private isBackspaceFlag = false
  private timer?: ReturnType<typeof setTimeout>

  constructor(textArea: TextArea) {
    this.textArea = textArea
    this.field = textArea.EditContainer
    this.RegisterEvent()
  }

  RegisterEvent() {
    this.forEachListener((...listener) => this.field.addEventListener(...listener))
  }

  unRegisterEvent() {
    this.forEachListener((...listener) => this.field.removeEventListener(...listener))
    clearTimeout(this.timer)
    this.timer = undefined
  }

  private forEachListener(action: (event: string, listener: EventListener, isCapturing: boolean) => void) {
    action('keydown', this.handleKeyDown as EventListener, false)
    action('keyup', this.handleKeyUp as EventListener, false)
    action('beforeinput', this.handleBeforeInput as EventListener, false)
    action('input', this.handleInput as EventListener, false)
    action('compositionstart', this.handleCompositionStart, false)
    action('compositionupdate', this.handleCompositionUpdate as EventListener, false)
    action('compositionend', this.handleCompositionEnd as EventListener, false)
    action('focus', this.handleFocus, false)
    action('blur', this.handleBlur, false)
    action('copy', this.handleCopy as EventListener, true)
    action('cut', this.handleCut as EventListener, true)
    action('paste', this.handlePaste as EventListener, true)
  }

  private get isEditing(): boolean {
    return this.textArea.IsEditable && this.textArea.HasFocus
  }

  // Keys

  private readonly handleKeyDown = (event: KeyboardEvent) => {
    if (!this.offerKey(event)) consume(event)
  }

  /** Answers whether the key may go on to the page. */
  private offerKey(event: KeyboardEvent): boolean {
    const { isEditing } = this
    Object.assign(event, { isEditing })
    if (!isEditing) return true
    if (this.KeyDownCallBack?.(event) === false) return false

    this.isBackspaceKeydownFlag = isBackspaceOfInputMethod(event)
    // Keys of an input method are no shortcuts of the page.
    if (event.isComposing || this.isComposing || event.keyCode === inputMethodKeyCode) return false
    const text = typedKeys[event.code || event.key]
    if (!text) return true
    this.textArea.DocumentManager.EditChar(text)
    return false
  }

  /**
   * An input method may keep a backspace to itself though it has nothing to delete. What is left of it is a press and a
   * release without any text between.
   */
  private readonly handleKeyUp = (event: KeyboardEvent) => {
    if (!this.isEditing) return
    this.isBackspaceFlag = this.isBackspaceKeydownFlag && isBackspaceOfInputMethod(event) && !this.isInputChar
    if (this.isBackspaceFlag) {
      this.timer ??= setTimeout(() => {
        this.timer = undefined
        if (this.isBackspaceFlag) this.textArea.DeleteChar()
      }, backspaceDelayMs)
    }
    this.isBackspaceKeydownFlag = false
    this.isInputChar = false
    this.compositionendTimeSpan = undefined
  }

  // Text

  /** Takes typed letters before they are in the field, where each would have the browser lay out the page once more. */
  private readonly handleBeforeInput = (event: InputEvent) => {
    const isTyped = event.inputType === 'insertText' && event.cancelable && !event.isComposing && !this.isComposing
    if (!isTyped || !event.data || !this.isEditing) return
    event.preventDefault()
    this.handleInput(event)
  }

  private readonly handleInput = ({ isComposing, data, timeStamp }: InputEvent) => {
    this.isInputChar = true
    const isRepeated =
      this.compositionendTimeSpan !== undefined && timeStamp - this.compositionendTimeSpan <= repeatedInputMs
    if (!this.isEditing || isComposing || this.isComposing || isRepeated) return
    const text = data || this.field.value
    if (text) this.textArea.DocumentManager.EditChar(text)
    this.field.value = ''
  }

  private readonly handleCompositionStart = () => {
    this.resetData()
    this.isInputChar = true
    this.isComposing = true
    this.compositionendTimeSpan = undefined
  }

  private readonly handleCompositionUpdate = ({ data }: CompositionEvent) => {
    this.isComposing = true
    if (this.isEditing && !this.textArea.DisableInputMethod) this.showComposition(data ?? '')
  }

  private showComposition(text: string) {
    const { CurrentRunProperty } = this.textArea.DocumentManager.PropertyManager
    this.textArea.IsInputMethodMode = true
    if (!this.lastUnderline) {
      this.lastUnderline = CurrentRunProperty.Underline
      CurrentRunProperty.Underline = 'InputUnderline'
    }
    if (text !== this.lastData) {
      this.compositionStart = this.editCompositionChar(text)
      this.lastData = text
    }
    if (!text) {
      this.restoreUnderline()
      this.resetData()
    }
  }

  private readonly handleCompositionEnd = (event: CompositionEvent) => {
    // What has been committed already must not come twice.
    const isPending = this.isComposing
    this.compositionendTimeSpan = event.timeStamp
    this.isComposing = false
    if (!this.isEditing || !isPending) return
    event.preventDefault()
    this.handleCompositionendChar(event.data || this.field.value)
    this.field.value = ''
  }

  /** Puts a finished text in place of the composition. To the editor's owner this is the one edit of it all. */
  private handleCompositionendChar(text: string) {
    if (this.textArea.DisableInputMethod) return
    this.textArea.IsInputMethodMode = false
    this.restoreUnderline()
    const { AcceptingTypeRegexString } = this.textArea.DocumentManager
    this.editCompositionChar(TextUtil.IsValidInputByRegexString(AcceptingTypeRegexString, text) ? text : '')
    this.resetData()
  }

  /** Leaves a composition that is shown as if it had been finished. */
  CommitComposition() {
    if (this.field.value && this.lastUnderline) {
      this.isComposing = false
      this.handleCompositionendChar(this.field.value)
    }
    this.field.value = ''
  }

  /** Answers where the text begins. */
  private editCompositionChar(text: string): number {
    const { DocumentManager: documentManager } = this.textArea
    const caretPlace = documentManager.CaretInfo.CurrentCaretOffset.Offset + 1
    let segment = documentManager.GetEditSegment()
    if (this.compositionStart !== undefined) {
      // An undo may have taken the caret to before the composition.
      const start = Math.min(this.compositionStart, caretPlace)
      segment = new SimpleSegment(start, caretPlace - start)
    } else if (!text) {
      // A composition that never came to anything replaces nothing, but its end must be heard.
      segment = new SimpleSegment(caretPlace, 0)
    }
    documentManager.EditCharBySegment(segment, text, true)
    return segment.StartOffset
  }

  private restoreUnderline() {
    if (!this.lastUnderline) return
    this.textArea.DocumentManager.PropertyManager.CurrentRunProperty.Underline = this.lastUnderline
    this.lastUnderline = undefined
  }

  private resetData() {
    this.lastUnderline = undefined
    this.compositionStart = undefined
    this.lastData = undefined
    this.textArea.IsInputMethodMode = false
  }

  // Focus

  private readonly handleFocus = () => {
    if (this.isEditing) this.textArea.IsKeyboardFocusWithinChanged = true
  }

  private readonly handleBlur = () => {
    this.CommitComposition()
    this.textArea.IsKeyboardFocusWithinChanged = false
  }

  // Clipboard

  private readonly handleCopy = (event: ClipboardEvent) => {
    this.copySelection(event)
  }

  private readonly handleCut = (event: ClipboardEvent) => {
    if (!this.copySelection(event)) return
    const { DocumentManager: documentManager } = this.textArea
    documentManager.EditCharBySegment(documentManager.Selection.ToSegment(), '')
    documentManager.ClearSelection()
  }

  /** The page's own clipboard listener finds the text on the event, and ends the event. */
  private copySelection(event: ClipboardEvent & { selectText?: RichTextSaveInfo }): boolean {
    if (!this.isEditing || this.textArea.DocumentManager.Selection.IsEmpty) return false
    event.selectText = ClipboardHelper.CreateDataObjectFromSelection(event, this.textArea)
    return true
  }

  private readonly handlePaste = (event: ClipboardEvent) => {
    // A picture goes to the page, which may have a place for it.
    if (!this.isEditing || ClipboardHelper.HoldsOnlyFiles(event)) return
    consume(event)
    PasteText(this.textArea, event)
    this.textArea.DocumentManager.ClearSelection()
  }
}

function consume(event: Event) {
  event.preventDefault()
  event.stopPropagation()
}

const isBackspaceOfInputMethod = ({ isComposing, keyCode }: KeyboardEvent) =>
  !isComposing && keyCode === inputMethodKeyCode && !engineOs.isMac
