import type { Emitter } from '../kernel/base/Emitter'
import { TextEditorEvent } from '../text-engine/values/enums'
import type { EngineEventHandler, ValueChangeEventArgs } from '../text-engine/values/events'
import type { BusinessTextEditor } from './BusinessTextEditor'

export interface TextEditableChange {
  id: string
  isEditable: boolean
}

/** What the editors of the page tell, with their ids. */
export interface TextEditorEvents {
  propertyFeedbackChanged: Emitter<{ id: string }>
  textAreaSelectionFinished: Emitter<{ id: string }>
  textIsEditableChanged: Emitter<TextEditableChange>
  textFocusWithinChanged: Emitter<{ id: string; OldValue: boolean; Value: boolean }>
}

/** Answers how to stop. */
export function listenToTextEditor(editor: BusinessTextEditor, id: string, events: TextEditorEvents): () => void {
  const handlers: [source: Pick<BusinessTextEditor, 'on' | 'remove'>, event: string, handler: EngineEventHandler][] = [
    [
      editor,
      TextEditorEvent.PropertyFeedbackChangedEvent,
      () => {
        if (editor.IsEditable) events.propertyFeedbackChanged.fire({ id })
      },
    ],
    [editor, 'TextAreaSelectionFinished', () => events.textAreaSelectionFinished.fire({ id })],
    [
      editor,
      TextEditorEvent.IsEditableChanged,
      ({ OldValue, Value }: ValueChangeEventArgs<boolean>) => {
        if (OldValue !== Value) events.textIsEditableChanged.fire({ id, isEditable: Value })
      },
    ],
    [
      editor.TextArea,
      'IsKeyboardFocusWithinChanged',
      ({ OldValue, Value }: ValueChangeEventArgs<boolean>) =>
        events.textFocusWithinChanged.fire({ OldValue, Value, id }),
    ],
  ]
  for (const [source, event, handler] of handlers) source.on(event, handler)
  return () => handlers.forEach(([source, event, handler]) => source.remove(event, handler))
}
