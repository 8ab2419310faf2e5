/*
 * Draws the title and the content of a card, either as plain views or as editors, both within the
 * same bounds. An edit is stored in the model before the card is told of it. Whether a text is
 * being edited is read from the shared textEditorManager, not kept here, so the look follows when
 * editing is ended from elsewhere.
 */
import { useSyncExternalStore } from 'react'
import type { BusinessTextEditor } from '../../../text-layer/BusinessTextEditor'
import { EditableText } from '../../../text-layer/EditableText'
import { RichTextView } from '../../../text-layer/RichTextView'
import { textEditorManager } from '../../../text-layer/textEditorManager'
import { remarkTextId, type RemarkTextName } from '../RemarkController'
import type { RemarkModel } from '../RemarkModel'

interface RemarkTextProps {
  model: RemarkModel
  name: RemarkTextName
}

/** The boxes follow their texts within these bounds. Px. */
const bounds = {
  title: { MinWidth: 264, MaxWidth: 510, MinHeight: 19 },
  content: { MinWidth: 312, MaxWidth: 574, MinHeight: 85 },
}
const placeholders = { title: '双击输入标题', content: '双击输入备注' }

/**
 * Puts the bounds on the editor once it is mounted. A title stays 264 to 510 px wide; no maximum
 * height is set for either text.
 */
const keepBounds = (name: RemarkTextName) => (editor: BusinessTextEditor) => void Object.assign(editor, bounds[name])

export function ShownRemarkText({ model, name }: RemarkTextProps) {
  return (
    <div className="text">
      <RichTextView richText={model.data.getIn(name)} onMount={keepBounds(name)} />
    </div>
  )
}

interface EditedRemarkTextProps extends RemarkTextProps {
  /** Whether editing begins at once. */
  isEditing?: boolean
  onEdit(): void
}

/** A double click edits the text. */
export function EditedRemarkText({ model, name, isEditing, onEdit }: EditedRemarkTextProps) {
  const id = remarkTextId(model.id, name)
  const richText = model.data.getIn(name)
  // An empty text shows its placeholder only until editing begins.
  const isActive = useIsTextEdited(id)
  return (
    <div className={`text editable ${isActive ? 'active' : ''}`}>
      {!richText.text && !isActive && <div className="placeholder">{placeholders[name]}</div>}
      <EditableText
        model={model}
        editorId={id}
        richText={richText}
        hooks={{}}
        isEditing={isEditing}
        onMount={keepBounds(name)}
        onEdit={(changed) => {
          model.data.set(name, changed)
          onEdit()
        }}
      />
    </div>
  )
}

function useIsTextEdited(id: string): boolean {
  // The listener hears of every editor, but the snapshot is a boolean for this one, so React
  // renders again only when that value changes.
  return useSyncExternalStore(subscribe, () => textEditorManager.isTextEditable(id))
}

/**
 * Kept outside the component so that its identity is stable; a new function on each render would
 * make React subscribe anew each time.
 */
function subscribe(listener: () => void) {
  const subscription = textEditorManager.onTextIsEditableChanged(listener)
  return () => subscription.dispose()
}
