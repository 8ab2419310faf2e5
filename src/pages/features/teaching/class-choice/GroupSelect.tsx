import { useEffect, useState } from 'react'
import type { GroupInfo } from '@pages/classroom'
import { GlobalStore } from '@pages/stores/global'
import { ChevronDownSmallIcon, DropdownSelect, EllipsisText, joinClasses } from '@pages/ui-kit'
import styles from './GroupSelect.module.css'

const roomHeight = 36
const mostRoomsShown = 5

/** The room to teach in. The only room of a school needs no choice. */
export function GroupSelect() {
  const { rooms, selected } = useRooms()
  const [isOpen, setOpen] = useState(false)
  if (rooms.length === 1 && selected?.groupUid === rooms[0].groupUid) {
    return <div className={styles.name}>{selected.groupName}</div>
  }
  return (
    <DropdownSelect
      data={rooms}
      getkey={({ groupUid }) => groupUid}
      selected={selected ? [selected] : []}
      trigger={['click']}
      open={isOpen}
      onOpenChange={setOpen}
      onSelectChange={([room]) => GlobalStore.get().selectGroupInfo(room)}
      onItemRender={(room) => <RoomName room={room} />}
      emptyComponent={<div className={styles.empty}>暂无机房</div>}
      style={rooms.length > 0 ? { maxHeight: roomHeight * Math.min(rooms.length, mostRoomsShown) + 8 } : undefined}
    >
      <button type="button" className={styles.trigger}>
        <span className={joinClasses(styles.name, !selected && styles.placeholder)}>
          {selected?.groupName ?? '请选择授课机房'}
        </span>
        <ChevronDownSmallIcon className={joinClasses(styles.arrow, isOpen && styles.turned)} />
      </button>
    </DropdownSelect>
  )
}

const RoomName = ({ room }: { room: GroupInfo }) => (
  <div className={styles.room}>
    <EllipsisText ellipsis text={room.groupName} className={styles.roomName} />
    {room.teachingStatus && <span className={styles.teaching}>授课中</span>}
  </div>
)

function useRooms() {
  const { groupInfoList, deviceBindInfo, selected } = GlobalStore((state) => ({
    groupInfoList: state.groupInfoList,
    deviceBindInfo: state.deviceBindInfo,
    selected: state.selectedGroupInfo,
  }))
  const rooms = groupInfoList ?? []

  useEffect(() => {
    if (rooms.length === 0 || !deviceBindInfo) return
    const isGone = selected && !rooms.some(({ groupUid }) => groupUid === selected.groupUid)
    if (isGone) GlobalStore.set({ selectedGroupInfo: null })
    if (rooms.length === 1 && (!selected || isGone)) GlobalStore.get().selectGroupInfo(rooms[0])
    // eslint-disable-next-line react-hooks/exhaustive-deps -- the teacher's own choice is not looked at again
  }, [groupInfoList, deviceBindInfo])

  return { rooms, selected }
}
