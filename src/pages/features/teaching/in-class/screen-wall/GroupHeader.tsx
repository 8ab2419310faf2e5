import { useState } from 'react'
import type { DeviceItem } from '@pages/classroom'
import { DeviceItemManager } from '@pages/features/teaching/seating'
import { Button, Dropdown, TextInput, ToolIcon } from '@pages/ui-kit'
import styles from './GroupHeader.module.css'
import { GroupNameLabel } from './GroupNameLabel'

const nameMaxLength = 10

/** The teacher declined, or has been told why not; the chart is as it was. */
const ignoreRefusal = () => {}

interface GroupHeaderProps {
  group: DeviceItem
  isEditing: boolean
  setEditing: (isEditing: boolean) => void
}

export function GroupHeader({ group, isEditing, setEditing }: GroupHeaderProps) {
  const items = [
    { key: 'rename', label: '重命名', onClick: () => setEditing(true) },
    { key: 'delete', label: '删除', onClick: () => void DeviceItemManager.deleteGroup(group).catch(ignoreRefusal) },
    { type: 'divider' as const },
    { key: 'addColumn', label: '向右增加一列', onClick: () => DeviceItemManager.addGroupColumn(group) },
    { key: 'deleteColumn', label: '向左删除一列', onClick: () => DeviceItemManager.deleteGroupColumn(group) },
  ]
  if (isEditing) return <GroupNameInput group={group} onEnd={() => setEditing(false)} />
  return (
    <>
      <GroupNameLabel name={group.name} onClick={() => setEditing(true)} />
      <Dropdown menu={{ items, style: { minWidth: 136 } }} trigger={['click']} placement="bottomLeft">
        <Button
          type="text"
          size="small"
          className={styles.more}
          title="更多"
          icon={<ToolIcon name="dots-three" fontSize={20} />}
        />
      </Dropdown>
    </>
  )
}

function GroupNameInput({ group, onEnd }: { group: DeviceItem; onEnd: () => void }) {
  const [name, setName] = useState(group.name ?? '')
  function end() {
    onEnd()
    void DeviceItemManager.updateGroupName(name, group).catch(ignoreRefusal)
  }
  return (
    <TextInput
      autoFocus
      autoSelect
      className={styles.input}
      value={name}
      maxLength={nameMaxLength}
      onChange={({ target }) => setName(target.value)}
      onBlur={end}
      onEnter={({ currentTarget }) => currentTarget.blur()}
    />
  )
}
