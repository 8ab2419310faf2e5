/*
 * Draws a remark card whose title and content can be written on, and keeps selection, text editing
 * and the host's panel in step. Edits go from a text into the model, and then to followText, which
 * fits the element to the new size of the texts. The effect in useTextsInTurn does the rest by
 * listening to the selection and to the text editors, and holds no state of its own but a delayed
 * panel switch.
 */
import { debounce } from 'lodash-es'
import { useEffect, useState } from 'react'
import { recordStep } from '../../../editing/history/recordStep'
import { useService } from '../../../kernel/di/useService'
import { ISelectionService } from '../../../kernel/ids/ISelectionService'
import { textEditorManager } from '../../../text-layer/textEditorManager'
import { remarkTextId } from '../RemarkController'
import { remarkEvents } from '../remarkEvents'
import type { RemarkModel } from '../RemarkModel'
import { RemarkElement } from './RemarkElement'
import { EditedRemarkText } from './RemarkText'
import { useAttachment } from './useAttachment'
import { useCardScale } from './useCardScale'

const panelDelayMs = 50

export function EditedRemark({ model }: { model: RemarkModel }) {
  const { ctrlElement } = model
  const selection = useService(ISelectionService)
  // Asked on mount and kept in state, because asking consumes the answer: a later render could get
  // another one, and both the first sizing and the start of editing depend on it.
  const [isNew] = useState(() => ctrlElement.consumeIsInstanceFirstInitialize())
  const { card, scale, followText } = useCardScale(model, isNew)
  useAttachment(model)
  useTextsInTurn(model)
  return (
    <RemarkElement
      card={card}
      scale={scale}
      title={<EditedRemarkText model={model} name="title" onEdit={followText} />}
      content={
        <EditedRemarkText
          model={model}
          name="content"
          isEditing={isNew && selection.getSelectedElementIds().includes(model.id)}
          onEdit={followText}
        />
      }
      onHide={() => recordStep(() => ctrlElement.hide())}
    />
  )
}

/** One text is edited at a time, while the card is selected. The host's panel is for the card then. */
function useTextsInTurn({ id }: RemarkModel) {
  const selection = useService(ISelectionService)
  useEffect(() => {
    const textIds = [remarkTextId(id, 'title'), remarkTextId(id, 'content')]
    // Ends editing in the given texts; one without an editor is passed over.
    const leaveTexts = (ids: string[]) => {
      for (const textId of ids) {
        const editor = textEditorManager.getTextEditor(textId)
        if (editor) editor.IsEditable = false
      }
    }
    // Calls that come close together fire one event, 50 ms after the last of them.
    const switchToLayoutPropertyPanel = debounce(
      () => remarkEvents.remarkLayoutPropertyPanelActive.fire({}),
      panelDelayMs,
    )
    switchToLayoutPropertyPanel()
    // The pending switch is disposed of with the listeners, so no panel event fires for a card
    // that is gone.
    const subscriptions = [
      { dispose: switchToLayoutPropertyPanel.cancel },
      selection.onSelectedElementChange(({ newSelectedElementIds }) => {
        if (newSelectedElementIds.includes(id)) switchToLayoutPropertyPanel()
        else leaveTexts(textIds)
      }),
      textEditorManager.onTextIsEditableChanged(({ id: textId, isEditable }) => {
        // When the title becomes editable, the content stops being so, and the other way round.
        // The change to false that follows is ignored here, so the two do not set each other off.
        if (isEditable && textIds.includes(textId)) leaveTexts(textIds.filter((other) => other !== textId))
      }),
      textEditorManager.onPropertyFeedbackChanged(({ id: textId }) => {
        if (textIds.includes(textId)) switchToLayoutPropertyPanel()
      }),
    ]
    return () => subscriptions.forEach((subscription) => subscription.dispose())
  }, [id, selection])
}
