/*
 * Lets the teacher name a room, search the network for its devices and tick those that belong to
 * it. Name, range, found devices and ticks live in localRoomDialogStore, which the name editor,
 * the search and the confirm actions share. A room without a uid is searched for at once and then
 * created. One with a uid opens with its kept devices and is changed in place.
 */
import { useEffect, useState } from 'react'
import { Button, CloseIcon, Modal, useLeaveModal } from '@pages/ui-kit'
import { DeviceCountLabel } from './DeviceCountLabel'
import { IpRangeSearchBar } from './IpRangeSearchBar'
import { LanDeviceTable } from './LanDeviceTable'
import styles from './LocalRoomDialog.module.css'
import { localRoomActions } from './localRoomActions'
import { localRoomDialog, localRoomDialogStore } from './localRoomDialogStore'
import { RoomNameEditor } from './RoomNameEditor'
import { useLocalDeviceSearch } from './useLocalDeviceSearch'

/** Makes a room of the student devices on this computer's own network. */
export default function LocalRoomDialog() {
  const room = localRoomDialogStore(({ groupInfo }) => groupInfo)
  const search = useLocalDeviceSearch()
  const { resourceTableProps, selectedResources, startSearchTask } = search
  const isNew = !room.groupUid
  // Holds the name from the first render, so typing a name and typing the old one back counts as
  // no change. It needs a fresh mount for each opening.
  const [openedName] = useState(room.groupName)
  const canConfirm = Boolean(room.groupName) && selectedResources.length > 0

  // startSearchTask returns at once while the range is empty. React runs the effects of children
  // first, so a range that the search bar sets in its own effect is there in time.
  useEffect(() => {
    if (isNew) void startSearchTask(true)
  }, [isNew, startSearchTask])

  return (
    <Modal
      open
      width={600}
      hasChanges={room.groupName !== openedName || search.isTickedByHand}
      onClose={localRoomDialog.close}
      contentClassName={styles.content}
      header={
        <header className={styles.header}>
          <RoomNameEditor />
          <CloseButton />
        </header>
      }
    >
      <div className={styles.search}>
        <IpRangeSearchBar isSearching={search.taskRunning} onSearch={() => void startSearchTask(false)} />
        <DeviceCountLabel count={resourceTableProps.dataSource.length} selectedCount={selectedResources.length} />
      </div>
      <LanDeviceTable {...resourceTableProps} />
      <footer className={styles.footer}>
        <Button
          type="primary"
          disabled={!canConfirm}
          onClick={isNew ? localRoomActions.createGroup : localRoomActions.editGroup}
        >
          {isNew ? '确认创建' : '确认修改'}
        </Button>
      </footer>
    </Modal>
  )
}

/**
 * A component of its own because useLeaveModal has to be called beneath the Modal, not in the
 * component that renders it.
 */
function CloseButton() {
  const leave = useLeaveModal()
  return (
    <Button type="text" title="关闭" onClick={() => leave()}>
      <CloseIcon />
    </Button>
  )
}
