import { ComponentExtApi } from '../model/ComponentExtApi'
import type { ElementEditableProperty } from '../model/CtrlElement'
import type { TextElementController } from './TextElementController'
import { textEditorManager } from './textEditorManager'

/** What hosts can do with the texts of the selected elements of one type. */
export class TextElementExtApi<
  Ctrl extends TextElementController = TextElementController,
> extends ComponentExtApi<Ctrl> {
  /** While a text is being edited, formats go to its selection, unless they are to reach all of it. */
  setEditableProperty(properties: ElementEditableProperty & { applyToAllText?: boolean }) {
    if (properties.applyToAllText) this.exitEdit()
    super.setEditableProperty(properties)
  }

  enterEdit() {
    this.getCtrlElements()[0]?.enterEdit()
  }

  exitEdit() {
    this.eachCtrlElements((element) => element.exitEdit())
  }

  setCaretOffsetToDocumentEnd() {
    const [element] = this.getCtrlElements()
    if (element) textEditorManager.setCaretOffsetToDocumentEnd(element.getTextEditorId())
  }
}
