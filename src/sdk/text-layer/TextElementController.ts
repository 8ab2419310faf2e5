import { isEmpty } from 'lodash-es'
import { serviceAccessor } from '../kernel/di/serviceAccessor'
import { CtrlElement } from '../model/CtrlElement'
import type { ElementData } from '../model/ElementData'
import { formatTextEditableProperty, getEditParams, type TextPropertyChange } from './formatting/TextEditableProperty'
import { textEditorManager } from './textEditorManager'

type Manager = typeof textEditorManager

/** What an element with one text lets others do with it. Where the element isn't shown, nothing happens. */
export class TextElementController<Data extends ElementData = ElementData> extends CtrlElement<Data> {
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
    const id = this.getTextEditorId()
    const editor = isEditing ? textEditorManager.takeTextEditor(id) : this.getTextEditor()
    if (editor) editor.IsEditable = isEditing
  }

  /** False leaves the paste to the slide. */
  customPaste(records: Parameters<Manager['tryToPasteInnerRichText']>[1]): boolean {
    return textEditorManager.tryToPasteInnerRichText(this.getTextEditorId(), records)
  }

  /** Both this and the next one are false while the text is not being edited. */
  isTextSelectionEmpty(): boolean {
    return textEditorManager.isTextSelectionEmpty(this.getTextEditorId())
  }

  isTextSelectionNotEmpty(): boolean {
    return textEditorManager.isTextSelectionNotEmpty(this.getTextEditorId())
  }

  containsInnerHyperlink(event: MouseEvent): boolean {
    return textEditorManager.containsHyperlink(this.getTextEditorId(), event)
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
    // Its changes of letters, paragraphs and effects are one stroke.
    serviceAccessor.historyService.doWithRecordAction(() =>
      textEditorManager.applyFormatPainter(this.getTextEditorId(), property),
    )
  }

  clearTextFormat() {
    textEditorManager.reset(this.getTextEditorId())
  }

  addShadow(type?: Parameters<Manager['addShadow']>[1]) {
    textEditorManager.addShadow(this.getTextEditorId(), type)
  }

  modifyShadow(change: Parameters<Manager['modifyShadow']>[1]) {
    textEditorManager.modifyShadow(this.getTextEditorId(), change)
  }

  addReflection(type?: Parameters<Manager['addReflection']>[1]) {
    textEditorManager.addReflection(this.getTextEditorId(), type)
  }
}
