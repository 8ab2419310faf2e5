/*
 * Offers the rooms in a drop-down list, where local rooms can also be edited, deleted and added.
 * Choosing a room stores it in GlobalStore, while the tools go to localRoomDialog and
 * localRoomActions. The list's open state is controlled here, since each of these steps has to
 * close it itself. The rooms and the current choice come from useRoomChoice.
 */
import { type MouseEvent, type ReactElement, useEffect, useState } from 'react'
import { type GroupInfo, GroupOrigin } from '@pages/classroom'
import { GlobalStore } from '@pages/stores/global'
import {
  Button,
  ChevronDownIcon,
  DeleteIcon,
  DropdownSelect,
  EditIcon,
  EllipsisText,
  joinClasses,
  ToolIcon,
} from '@pages/ui-kit'
import { localRoomActions } from '../local-rooms/localRoomActions'
import { localRoomDialog } from '../local-rooms/localRoomDialogStore'
import styles from './RoomSelect.module.css'
import { useRoomChoice } from './useRoomChoice'

/** The list is gone before a dialog takes its place. */
const closingMs = 100

export function RoomSelect() {
  const { rooms, selected } = useRoomChoice()
  const [isOpen, setOpen] = useState(false)
  // Not used inside the effect: it is there to fetch the rooms again when the unit changes.
  const unitId = GlobalStore(({ deviceBindInfo }) => deviceBindInfo?.unitId)
  // On a fresh computer the school is known only a moment later.
  useEffect(() => void GlobalStore.get().fetchGroupInfo(true), [unitId])

  const close = () => setOpen(false)
  // Closes the list now and runs the step 100 ms later. Deleting and adding go through here, as
  // both bring up a dialog.
  function closeThen(step: () => void) {
    close()
    setTimeout(step, closingMs)
  }

  return (
    <DropdownSelect
      trigger={['click']}
      open={isOpen}
      onOpenChange={setOpen}
      data={rooms}
      selected={selected ? [selected] : []}
      getkey={({ groupUid }) => groupUid}
      onSelectChange={([room]) => {
        // The list works with arrays, but only one room can be chosen, so the first entry is the
        // choice.
        close()
        GlobalStore.get().selectGroupInfo(room)
      }}
      onItemRender={(room) =>
        room.groupOrigin === GroupOrigin.local ? (
          <LocalRoom
            room={room}
            onEdit={() => {
              close()
              localRoomDialog.openForRoom(room)
            }}
            onDelete={() => closeThen(() => localRoomActions.deleteGroup(room))}
          />
        ) : (
          <EllipsisText ellipsis text={room.groupName} className={styles.cloudRoom} />
        )
      }
      emptyComponent="暂无机房"
      style={{ width: 256, height: 180 }}
      onBottomRender={() => (
        <Button type="link" icon={<ToolIcon name="plus" />} onClick={() => closeThen(localRoomDialog.openForNewRoom)}>
          添加本地机房
        </Button>
      )}
    >
      <button type="button" className={joinClasses(styles.field, isOpen && styles.open)}>
        {selected ? <EllipsisText ellipsis text={selected.groupName} className={styles.chosen} /> : '请选择'}
        <ChevronDownIcon className={styles.more} />
      </button>
    </DropdownSelect>
  )
}

/**
 * The row gets its actions from outside, since closing the list is up to RoomSelect.
 */
interface LocalRoomProps {
  room: GroupInfo
  onEdit: () => void
  onDelete: () => void
}

/**
 * Drawn only for rooms of local origin. Other rooms show their name alone, without tools to change
 * them.
 */
function LocalRoom({ room, onEdit, onDelete }: LocalRoomProps) {
  return (
    <div className={styles.localRoom}>
      <EllipsisText ellipsis text={room.groupName} className={styles.localName} />
      <span className={styles.tag}>本地</span>
      <RoomTool title="编辑" icon={<EditIcon />} onClick={onEdit} />
      <RoomTool title="删除" icon={<DeleteIcon />} onClick={onDelete} />
    </div>
  )
}

/** Works on the room without choosing it. */
function RoomTool({ title, icon, onClick }: { title: string; icon: ReactElement; onClick: () => void }) {
  function run(event: MouseEvent) {
    // Without this the click would go on to the list entry around the button and choose the room
    // that is about to be edited or deleted.
    event.stopPropagation()
    onClick()
  }
  return (
    <Button type="text" size="small" title={title} className={styles.tool} onClick={run}>
      {icon}
    </Button>
  )
}
