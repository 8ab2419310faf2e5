import type { BusinessTextEditor } from '../../../../text-layer/BusinessTextEditor'
import { TextEditorEvent } from '../../../../text-engine/values/enums'
import type { ValueChangeEventArgs } from '../../../../text-engine/values/events'
import type { Size } from '../../../../text-engine/values/geometry'

/** Texts of items are aligned by their own height, whatever they say of their box. */
export function followTextHeight(editor: BusinessTextEditor) {
  editor.on(TextEditorEvent.DocumentSizeChangedEvent, ({ Value }: ValueChangeEventArgs<Size>) => {
    editor.Height = Value.Height
  })
}
