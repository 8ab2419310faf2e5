import type { TextArea } from './TextArea'
import { EditHandler } from './EditHandler'
import { HotKeyHandler } from './HotKeyHandler'

/** The keyboard of one editor: what is no hotkey goes into the text. */
export class InputHandler {
  private readonly editHandler: EditHandler

  constructor(textArea: TextArea) {
    this.editHandler = new EditHandler(textArea)
    this.editHandler.KeyDownCallBack = new HotKeyHandler(textArea).KeyDownCallBack
  }

  CommitComposition() {
    this.editHandler.CommitComposition()
  }

  unRegisterEvent() {
    this.editHandler.unRegisterEvent()
  }
}
