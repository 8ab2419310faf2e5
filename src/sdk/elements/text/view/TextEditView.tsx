import { merge } from 'lodash-es'
import { useCallback, useSyncExternalStore } from 'react'
import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import { ISelectionService } from '../../../kernel/ids/ISelectionService'
import { colorBrushCreator } from '../../../model/brushes'
import type { BusinessTextEditor, TextChange } from '../../../text-layer/BusinessTextEditor'
import { EditableText } from '../../../text-layer/EditableText'
import type { RichText } from '../../../text-layer/RichText'
import { textEditorManager } from '../../../text-layer/textEditorManager'
import { TextEditorEvent } from '../../../text-engine/values/enums'
import { EditTextSizeHelper } from '../EditTextSizeHelper'
import type { TextModel } from '../TextModel'
import { textPadding } from '../textRecords'
import './Text.css'

const defaultTextRunOptions = { fontSize: 40, foreground: colorBrushCreator('rgba(0, 0, 0, 1)'), fontFamily: 'Arial' }

/** A text box while the courseware is edited. */
export function TextEditView({ model }: { model: TextModel }) {
  const { data, id } = model
  const { ctrlTextMask } = model.ctrlElement
  const hostStyle = useService(IConfigService).getUserInterface().kernel?.element?.text
  const isSelected = useIsSelected(id)
  // Drawn anew by the selection, too, before whoever drew this has heard of a change.
  const richText = data.getIn('richText')!
  const { width, height, isDefaultEditing } = data.getSome(['width', 'height', 'isDefaultEditing'])

  const keepInStep = (editor: BusinessTextEditor) => {
    // The slide may be left and shown again.
    data.set('isDefaultEditing', false)
    editor.initDefaultRunProperty(merge({}, defaultTextRunOptions, hostStyle))
    const sizeHelper = new EditTextSizeHelper(editor, model)
    sizeHelper.registerTextEditorEvent()
    editor.on('TextBusinessChangedByInputMethod', (change: TextChange) => ctrlTextMask.followComposition(change))
    editor.on(TextEditorEvent.RenderCompletedEvent, () => {
      // Edits move the masks first.
      if (editor.IsInitializing || !textEditorManager.isFromInnerChange(id)) ctrlTextMask.updateOutlines()
    })
    return () => sizeHelper.unRegisterTextEditorEvent()
  }
  const store = (changed: RichText, change: TextChange) => {
    data.set('richText', changed)
    ctrlTextMask.followEdit(change)
  }
  return (
    <div className="orvu__text">
      {!richText.text && !isSelected && <div className="orvu__text-placeholder" style={{ width, height }} />}
      <EditableText
        model={model}
        richText={richText}
        width={width}
        height={height}
        padding={textPadding}
        isEditing={isDefaultEditing}
        onMount={keepInStep}
        onEdit={store}
      />
    </div>
  )
}

function useIsSelected(id: string): boolean {
  const selection = useService(ISelectionService)
  const subscribe = useCallback(
    (listener: () => void) => {
      const subscription = selection.onSelectedElementChange(listener)
      return () => subscription.dispose()
    },
    [selection],
  )
  return useSyncExternalStore(subscribe, () => selection.getSelectedElementIds().includes(id))
}
