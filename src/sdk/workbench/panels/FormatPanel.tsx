import { memo, useRef } from 'react'
import { PropertyPanelTarget, type PropertyPanelEntry } from '../../kernel/ids/IPropertyPanelProvider'
import { getIntersect } from '../../kernel/utils/getIntersect'
import { host, lookEvents } from '../host'
import { useShown } from '../useRedrawOn'
import type { Control, Properties } from './formatControls'

/** The formats of one family of elements, by their captions. */
export interface FormatPanel extends Pick<PropertyPanelEntry, 'key' | 'name' | 'level' | 'activated'> {
  isFor(element: { id: string; type: string }): boolean
  controls: Record<string, Control>
}

function FormatControls({ controls }: Pick<FormatPanel, 'controls'>) {
  const editedText = useRef<HTMLTextAreaElement>()
  const { stage, editor } = host()
  const { common } = editor.element
  const { ids, values } = useShown(
    () => {
      const selected = stage.getActElements()
      const formats = common.getEditableProperty() as Properties[]
      return { ids: selected, values: selected.length > 0 ? getIntersect(formats) : {} }
    },
    ...lookEvents,
  )
  if (ids.length === 0) return null
  const rememberText = (left: EventTarget | null) => {
    if (left instanceof HTMLTextAreaElement) editedText.current = left
  }
  const change = (properties: Properties) => {
    common.setEditableProperty(ids.map((id) => ({ id, ...properties })))
    // A number may be followed by the next one.
    if (!document.activeElement?.matches('[role="spinbutton"]')) editedText.current?.focus()
  }
  return (
    <div
      onFocus={({ relatedTarget }) => rememberText(relatedTarget)}
      // Some controls take the focus away without taking it themselves.
      onMouseDownCapture={() => rememberText(document.activeElement)}
    >
      {Object.entries(controls).map(([caption, control]) => {
        const shown = control({ values, change })
        return (
          shown && (
            <div key={caption} role="group" aria-label={caption} className="workbench-field">
              {caption}
              {shown}
            </div>
          )
        )
      })}
    </div>
  )
}

export function toPanelEntry({ isFor, controls, ...panel }: FormatPanel): PropertyPanelEntry {
  return {
    ...panel,
    category: PropertyPanelTarget.Element,
    isShow: (_context, ids) => ids.every((id) => isFor({ id, type: host().editor.element.common.getElementType(id) })),
    // The host of the panels is drawn with every letter; the controls know by themselves when they show something new.
    component: memo(
      () => <FormatControls controls={controls} />,
      () => true,
    ),
  }
}
