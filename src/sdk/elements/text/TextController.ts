import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { AFTER_UNDO_REDO } from '../../kernel/ids/IHistoryService'
import type { ElementEditableProperty } from '../../model/CtrlElement'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { TextPropertyChange } from '../../text-layer/formatting/TextEditableProperty'
import type { RichText } from '../../text-layer/RichText'
import { TextElementController } from '../../text-layer/TextElementController'
import { textEditorManager } from '../../text-layer/textEditorManager'
import { TextMaskController } from './TextMaskController'
import type { TextData } from './TextModel'
import { textPadding } from './textRecords'

/** A text box as panels read and change it. */
export type TextBoxEditableProperty = ElementEditableProperty & TextPropertyChange

/** The one way to read and change a text box. */
export class TextController extends TextElementController<TextData> {
  readonly ctrlTextMask: TextMaskController

  constructor(init: { slideId: string; data: TextData }) {
    super(init)
    this.ctrlTextMask = new TextMaskController(init.data)
  }

  canEditText(): boolean {
    return true
  }

  getEditableProperty(): TextBoxEditableProperty {
    return { ...super.getEditableProperty(), ...this.getEditingEditableProperty() }
  }

  setEditableProperty(properties: TextBoxEditableProperty) {
    const marker = super.setEditableProperty(properties)
    this.setEditingEditableProperty(properties)
    return marker
  }

  // Content

  /** Elements may have several texts; this one has one. */
  getCurrentRichText(): (RichText | undefined)[] {
    return [this.data.get('richText')]
  }

  setRichText([richText]: RichText[]) {
    this.data.set('richText', richText)
    this.updateRichText(richText)
  }

  /** Has the editor show the text, which comes from the model. */
  updateRichText(richText = this.data.getIn('richText')) {
    // While playing, the view keeps the size for which the lines were made.
    if (!richText || !serviceAccessor.configService.isEditMode()) return
    const { width, height } = this.data.getSome(['width', 'height'])
    textEditorManager.updateTextProperty(this.getTextEditorId(), { richText, width, height, padding: textPadding })
  }

  [AFTER_UNDO_REDO]() {
    this.updateRichText()
  }

  updateInitData(record: SaveRecord) {
    super.updateInitData({ ...record, originWidth: record.width })
    this.updateRichText()
  }

  /** How much larger than its lines were made for the text is drawn. While editing, lines are made anew instead. */
  getTextScale(): number {
    const { width, originWidth } = this.data.getSome(['width', 'originWidth'])
    const isPlaying = !serviceAccessor.configService.isEditMode()
    return (isPlaying && originWidth && width / originWidth) || 1
  }

  // Links, for hosts

  canEditHyperlink(): boolean {
    return textEditorManager.canEditHyperlink(this.getTextEditorId())
  }

  canAddHyperlink(): boolean {
    return textEditorManager.canAddHyperlink(this.getTextEditorId())
  }

  canRemoveHyperlink(): boolean {
    return textEditorManager.canRemoveHyperlink(this.getTextEditorId())
  }

  /** That of the selected letters. */
  getHyperlink(): string | undefined {
    return textEditorManager.getHyperlink(this.getTextEditorId())
  }

  /** Of the selected letters, or else of the box. The empty text removes the link. */
  changeHyperlink(hyperlink: string) {
    if (this.isTextSelectionNotEmpty()) textEditorManager.changeHyperlink(this.getTextEditorId(), hyperlink)
    else this.data.set('hyperlink', hyperlink)
  }

  // Masks

  canAddMask(): boolean {
    return this.ctrlTextMask.canAddTextMask()
  }

  canRemoveMask(): boolean {
    return !this.canAddMask()
  }

  addMask() {
    this.ctrlTextMask.addTextMask()
  }

  removeMask() {
    this.ctrlTextMask.removeTextMask()
  }

  editTextMask() {
    this.ctrlTextMask.editTextMask()
  }
}
