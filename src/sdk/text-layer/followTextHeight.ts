import { TextEditorEvent } from '../text-engine/values/enums'
import type { ValueChangeEventArgs } from '../text-engine/values/events'
import type { Size } from '../text-engine/values/geometry'
import type { BusinessTextEditor } from './BusinessTextEditor'

/** A box that is given no height is as high as its text. Some programs store texts that don't see to it themselves. */
export function followTextHeight(editor: BusinessTextEditor, hasHeight: () => boolean) {
  editor.on(TextEditorEvent.DocumentSizeChangedEvent, ({ Value }: ValueChangeEventArgs<Size>) => {
    if (!hasHeight() && ['Manual', 'Width'].includes(editor.SizeToContent)) editor.Height = Value.Height
  })
}
