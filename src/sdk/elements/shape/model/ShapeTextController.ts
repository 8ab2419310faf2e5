import { isEmpty } from 'lodash-es'
import { CtrlElement } from '../../../model/CtrlElement'
import {
  formatTextEditableProperty,
  getEditParams,
  type TextPropertyChange,
} from '../../../text-layer/formatting/TextEditableProperty'
import type { RichText } from '../../../text-layer/RichText'
import { richTextSaveInfoCreator, SizeToContentForText } from '../../../text-layer/richTextSaveInfoCreator'
import { textEditorManager } from '../../../text-layer/textEditorManager'
import type { ShapeData } from './ShapeData'

type Manager = typeof textEditorManager

/** What shapes let others do with the text inside them. */
export class ShapeTextController<Data extends ShapeData = ShapeData> extends CtrlElement<Data> {
  /** The text's editor has the element's own id. */
  getTextEditorId(): string {
    return this.data.getId()
  }

  getTextEditor() {
    return textEditorManager.getTextEditor(this.getTextEditorId())
  }

  enterEdit() {
    this.setIsEditing(true)
  }

  exitEdit() {
    this.setIsEditing(false)
  }

  private setIsEditing(isEditing: boolean) {
    const editor = this.getTextEditor()
    if (editor) editor.IsEditable = isEditing
  }

  // Text

  getInlineText(): RichText | undefined {
    return this.data.get('inlineText')
  }

  setInlineText(richText: RichText | undefined) {
    this.data.set('inlineText', richText)
  }

  /** Elements may have several texts; a shape has one. */
  getCurrentRichText(): (RichText | undefined)[] {
    return [this.getInlineText()]
  }

  setRichText([richText]: RichText[]) {
    this.setInlineText(richText)
  }

  /** What a shape without a text begins with: white letters in its middle. */
  createInlineText(): RichText {
    return richTextSaveInfoCreator({
      text: '',
      fontSize: 22,
      foreground: 'rgba(255,255,255,1)',
      align: 2,
      verticalTextAlignment: 1,
      sizeToContent: SizeToContentForText.Height,
    })
  }

  /** False leaves the paste to the slide. */
  customPaste(records: Parameters<Manager['tryToPasteInnerRichText']>[1]): boolean {
    return textEditorManager.tryToPasteInnerRichText(this.getTextEditorId(), records)
  }

  isTextSelectionEmpty(): boolean {
    return textEditorManager.isTextSelectionEmpty(this.getTextEditorId())
  }

  // Formatting

  getEditingEditableProperty() {
    return formatTextEditableProperty(textEditorManager.getEditingEditableProperty(this.getTextEditorId()))
  }

  /** Takes what concerns the text out of the properties of the element. */
  setEditingEditableProperty(properties: TextPropertyChange) {
    const changes = getEditParams(properties)
    if (!isEmpty(changes)) textEditorManager.setEditingEditableProperty(this.getTextEditorId(), changes)
  }

  getTextFormatePainterProperty() {
    return textEditorManager.getFormatPainterProperty(this.getTextEditorId())
  }

  applyTextFormatePainterProperty(property: Parameters<Manager['applyFormatPainter']>[1]) {
    textEditorManager.applyFormatPainter(this.getTextEditorId(), property)
  }

  clearTextFormat() {
    textEditorManager.reset(this.getTextEditorId())
  }

  addShadow(type: Parameters<Manager['addShadow']>[1]) {
    textEditorManager.addShadow(this.getTextEditorId(), type)
  }

  modifyShadow(change: Parameters<Manager['modifyShadow']>[1]) {
    textEditorManager.modifyShadow(this.getTextEditorId(), change)
  }

  addReflection(type: Parameters<Manager['addReflection']>[1]) {
    textEditorManager.addReflection(this.getTextEditorId(), type)
  }
}
