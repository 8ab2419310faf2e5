import { useEffect, useState } from 'react'
import type { GroupInfo } from '@pages/classroom'
import { GlobalStore } from '../../../stores/global'
import { ChevronDownIcon, DropdownSelect, EllipsisText, joinClasses } from '../../../ui-kit'
import styles from './RoomSelect.module.css'
import { useRoomChoice } from './useRoomChoice'

export function RoomSelect() {
  const { rooms, selected } = useRoomChoice()
  const [isOpen, setOpen] = useState(false)
  useEffect(() => void GlobalStore.get().fetchGroupInfo(true), [])

  function choose([room]: GroupInfo[]) {
    setOpen(false)
    GlobalStore.get().selectGroupInfo(room)
  }

  return (
    <DropdownSelect
      trigger={['click']}
      open={isOpen}
      onOpenChange={setOpen}
      data={rooms}
      selected={selected ? [selected] : []}
      getkey={({ groupUid }) => groupUid}
      onSelectChange={choose}
      onItemRender={({ groupName }) => <EllipsisText ellipsis text={groupName} />}
      emptyComponent="暂无机房"
      style={{ width: 256, height: 180 }}
    >
      <button type="button" className={joinClasses(styles.field, isOpen && styles.open)}>
        {selected ? <EllipsisText ellipsis text={selected.groupName} className={styles.chosen} /> : '请选择'}
        <ChevronDownIcon className={styles.more} />
      </button>
    </DropdownSelect>
  )
}
