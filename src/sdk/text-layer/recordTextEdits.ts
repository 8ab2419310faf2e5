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
  let before: RichText | undefined

  const startStep = () => {
    // A command that records its own step, such as a paste, takes the edit into it.
    if (!isEdit() || editor.IsInputMethodMode || historyService.getIsRecording()) return
    historyService.startRecord()
    hasOpenStep = true
  }
  // Compositions and formats that are tried begin without a step.
  const rememberText = () => {
    const isFromModel = textEditorManager.getTextEditorState(editorId)?.isChangeFromModel
    if (!editor.IsInitializing && !isFromModel) before = editor.rememberText()
  }
  const storeText = (change: TextChange) => {
    const richText = isEdit() ? editor.GetBusinessRichText() : undefined
    if (richText && richText !== before) historyService.doWithRecordAction(() => store(richText, change))
    if (hasOpenStep) historyService.endRecord()
    hasOpenStep = false
  }

  editor.DocumentManager.on(DocumentManagerEvent.DocumentChanging, rememberText)
  editor.DocumentManager.on(DocumentManagerEvent.StyleChanging, rememberText)
  editor.on(DocumentManagerEvent.DocumentChanging, startStep)
  editor.DocumentManager.on(DocumentManagerEvent.StyleChanging, startStep)
  editor.on('TextBusinessChanged', storeText)
  return {
    dispose() {
      editor.DocumentManager.remove(DocumentManagerEvent.DocumentChanging, rememberText)
      editor.DocumentManager.remove(DocumentManagerEvent.StyleChanging, rememberText)
      editor.remove(DocumentManagerEvent.DocumentChanging, startStep)
      editor.DocumentManager.remove(DocumentManagerEvent.StyleChanging, startStep)
      editor.remove('TextBusinessChanged', storeText)
    },
  }
}
