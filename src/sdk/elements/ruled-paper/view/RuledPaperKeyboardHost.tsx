/*
 * Shows a keyboard while the paper is edited and passes its keys to the paper's text editor. The
 * editing state comes from textEditorManager; closing the keyboard or pressing elsewhere only
 * calls exitEdit, and the change reported from there lets the effects clean up and hide the
 * keyboard.
 */
import { useEffect, useRef, useState, type RefObject } from 'react'
import { os } from '../../../kernel/utils/os'
import type { BusinessTextEditor } from '../../../text-layer/BusinessTextEditor'
import { textEditorManager } from '../../../text-layer/textEditorManager'
import { EditorDefaults } from '../../../text-engine/values/constants'
import { DELETE_KEY_CODE, ENTER_KEY_CODE, type KeyboardClick } from '../../keyboard/keyboardKeys'
import { KeyboardRenderer, type KeyboardHandle } from '../../keyboard/KeyboardRenderer'
import { showKeyboardBeside } from '../../keyboard/showKeyboardBeside'
import type { RuledPaperModel } from '../RuledPaperModel'

interface RuledPaperKeyboardHostProps {
  model: RuledPaperModel
  paper: RefObject<HTMLElement>
}

/**
 * A keyboard beside the paper for as long as it is written on; a press elsewhere ends that. Phones and tablets have a
 * keyboard of their own.
 */
export function RuledPaperKeyboardHost({ model, paper }: RuledPaperKeyboardHostProps) {
  const { id, data, ctrlElement } = model
  const keyboard = useRef<KeyboardHandle>(null)
  const isEditing = useIsEditing(id)

  useEffect(() => {
    const { current: shown } = keyboard
    // On mobile no keyboard is rendered, so the ref stays empty and only the listener for presses
    // elsewhere is at work.
    if (!isEditing || !shown) return undefined
    // The editor is fetched at each click, so the key goes to the one that is there at that time.
    shown.setClickCB((click) => writeKey(ctrlElement.getTextEditor()!, click))
    shown.setCloseCB(() => ctrlElement.exitEdit())
    const place = data.getSome(['x', 'y', 'width', 'height'])
    showKeyboardBeside(place, shown, { punctuation: { type: 'en' }, isShowEnter: true })
    return () => shown.hide()
  }, [isEditing, data, ctrlElement])

  useEffect(() => {
    if (!isEditing) return undefined
    const leave = (event: Event) => {
      // The path holds all ancestors of the pressed node, so a press on a single key counts as one
      // on the keyboard.
      const places = event.composedPath()
      if (![paper.current, keyboard.current?.el].some((place) => place && places.includes(place)))
        ctrlElement.exitEdit()
    }
    // Listens in the capture phase, so a handler further down that stops the event cannot keep the
    // writing open.
    document.addEventListener('pointerdown', leave, true)
    return () => document.removeEventListener('pointerdown', leave, true)
  }, [isEditing, paper, ctrlElement])

  return os.isMobile ? null : <KeyboardRenderer ref={keyboard} />
}

/**
 * Deletion and line break go by their key codes; other keys write their text, and one without text
 * does nothing.
 */
function writeKey({ DocumentManager, TextArea }: BusinessTextEditor, { key, keyCode }: KeyboardClick) {
  if (keyCode === DELETE_KEY_CODE) TextArea.DeleteChar()
  else if (keyCode === ENTER_KEY_CODE) DocumentManager.EditChar(EditorDefaults.NewLine)
  else if (key) DocumentManager.EditChar(key)
}

function useIsEditing(editorId: string): boolean {
  // Starts as false and learns only of changes, so editing that begins before the effect has
  // subscribed would not be noticed.
  const [isEditing, setEditing] = useState(false)
  useEffect(() => {
    const change = textEditorManager.onTextIsEditableChanged(({ id, isEditable }) => {
      // The event is shared by all editors, and those of other elements must not open this
      // keyboard.
      if (id === editorId) setEditing(isEditable)
    })
    return () => change.dispose()
  }, [editorId])
  return isEditing
}
