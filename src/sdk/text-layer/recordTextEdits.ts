import type { IDisposable } from '../kernel/base/Disposable'
import { serviceAccessor } from '../kernel/di/serviceAccessor'
import { DocumentManagerEvent } from '../text-engine/values/enums'
import type { BusinessTextEditor, TextChange } from './BusinessTextEditor'
import type { RichText } from './RichText'
import { textEditorManager } from './textEditorManager'

export type StoreText = (richText: RichText, change: TextChange) => void

/**
 * Has each edit of a text stored in the element's model. What `store` changes there, and what the element changes while
 * the text is laid out again, such as its size, makes one step of the slide's history. What comes from the model and
 * formats that are only tried are neither stored nor recorded.
 */
export function recordTextEdits(editor: BusinessTextEditor, editorId: string, store: StoreText): IDisposable {
  const { historyService } = serviceAccessor
  const isEdit = () => !editor.IsInitializing && textEditorManager.isFromInnerChange(editorId)
  let hasOpenStep = false

  const startStep = () => {
    // A command that records its own step, such as a paste, takes the edit into it.
    if (!isEdit() || editor.IsInputMethodMode || historyService.getIsRecording()) return
    historyService.startRecord()
    hasOpenStep = true
  }
  const storeText = (change: TextChange) => {
    if (isEdit()) historyService.doWithRecordAction(() => store(editor.GetBusinessRichText(), change))
    if (hasOpenStep) historyService.endRecord()
    hasOpenStep = false
  }

  editor.on(DocumentManagerEvent.DocumentChanging, startStep)
  editor.DocumentManager.on(DocumentManagerEvent.StyleChanging, startStep)
  editor.on('TextBusinessChanged', storeText)
  return {
    dispose() {
      editor.remove(DocumentManagerEvent.DocumentChanging, startStep)
      editor.DocumentManager.remove(DocumentManagerEvent.StyleChanging, startStep)
      editor.remove('TextBusinessChanged', storeText)
    },
  }
}
