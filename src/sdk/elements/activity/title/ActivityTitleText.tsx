/*
 * Shows the title of an activity and lets it be edited in place. The title is read from the
 * model's configuration at each render; in edit mode, outside a pure container, it goes into an
 * editor, otherwise into a plain view of the same box. Typed text returns through store to the
 * model, while the typed rich text is held as local state for the next render.
 */
import { useContext, useState } from 'react'
import { ContainerPureContext } from '../../../kernel/container/containerContexts'
import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import type { BusinessTextEditor } from '../../../text-layer/BusinessTextEditor'
import { EditableText } from '../../../text-layer/EditableText'
import type { RichText } from '../../../text-layer/RichText'
import { RichTextView } from '../../../text-layer/RichTextView'
import type { ActivityModel } from '../ActivityModel'
import { createActivityTitleRichText } from '../activityText'
import type { activityTitleTextOptions } from '../kinds/activityKinds'

interface ActivityTitleTextProps {
  model: ActivityModel
  /** The field of the configuration that has the title. */
  field: 'theme' | 'interactiveTheme'
  textOption: (typeof activityTitleTextOptions)[number]
}

/**
 * Kept outside the component so that each render passes the same object. One click is enough to
 * focus the title and start editing.
 */
const hooks = { canFocusWhenClick: () => true, canEnterEditWhenClick: () => true }

export function ActivityTitleText({ model, field, textOption }: ActivityTitleTextProps) {
  const { isPure } = useContext(ContainerPureContext)
  const isEditMode = useService(IConfigService).isEditMode()
  const title: string = model.data.getIn(['config', field]) ?? ''
  // Used only while its text equals the title of the model. After an undo the two differ, and the
  // rich text is built anew from the title.
  const [edited, setEdited] = useState<RichText>()
  const { width, height, padding } = textOption
  // What was typed looks right already, unless the length of the title decides about the size of its letters.
  const richText =
    textOption.fontSize && edited?.text === title ? edited : createActivityTitleRichText(title, textOption)

  const prepare = (editor: BusinessTextEditor) => {
    editor.setIsOnlyPastePlainText(true)
    editor.TextArea.on('IsKeyboardFocusWithinChanged', () => {
      if (!editor.TextArea.IsKeyboardFocusWithinChanged) editor.IsEditable = false
    })
  }
  const store = (changed: RichText) => {
    setEdited(changed)
    // Writes only when the letters differ, so a change that leaves the text alone does not touch
    // the model.
    if (changed.text !== title) model.data.setIn(['config', field], changed.text)
  }
  const box = { richText, width, padding }
  return (
    <div className="activityScrollBar" style={{ height }}>
      {isEditMode && !isPure ? (
        <EditableText model={model} {...box} hooks={hooks} onMount={prepare} onEdit={store} />
      ) : (
        <RichTextView {...box} />
      )}
    </div>
  )
}
