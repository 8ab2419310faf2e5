/*
 * Shows the room's name and swaps it for a text field while it is edited. The name is read from
 * and written to localRoomDialogStore, so only the editing state is local.
 */
import { useState } from 'react'
import { Button, EditIcon, EllipsisText, TextInput } from '@pages/ui-kit'
import { localRoomDialogStore } from './localRoomDialogStore'
import styles from './RoomNameEditor.module.css'

export function RoomNameEditor() {
  const name = localRoomDialogStore(({ groupInfo }) => groupInfo.groupName) ?? ''
  const [isEditing, setEditing] = useState(false)

  // Runs on blur and on Enter. A name of blanks is trimmed to '' and stored as such, which
  // disables the dialog's confirm button.
  function finish(input: HTMLInputElement) {
    setEditing(false)
    localRoomDialogStore.get().updateGroupName(input.value.trim())
  }

  if (isEditing)
    return (
      <TextInput
        initialValue={name}
        autoFocus
        autoSelect
        maxLength={20}
        className={styles.input}
        onBlur={({ target }) => finish(target)}
        onEnter={({ currentTarget }) => finish(currentTarget)}
      />
    )
  return (
    <div className={styles.name}>
      <EllipsisText ellipsis text={name} />
      <Button type="text" title="修改名称" onClick={() => setEditing(true)}>
        <EditIcon />
      </Button>
    </div>
  )
}
