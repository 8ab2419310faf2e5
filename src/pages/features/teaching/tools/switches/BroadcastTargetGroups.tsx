import { useState } from 'react'
import { type DeviceItem, unGroupUid } from '@pages/classroom'
import { Checkbox } from '@pages/ui-kit'
import styles from './BroadcastTargetGroups.module.css'
import { allDevicesKey, toggleTarget } from './broadcastTargets'

interface BroadcastTargetGroupsProps {
  items: Pick<DeviceItem, 'uid' | 'name'>[]
  hasUnGroupDevice: boolean
  onChange: (tickedUids: string[]) => void
}

export function BroadcastTargetGroups({ items, hasUnGroupDevice, onChange }: BroadcastTargetGroupsProps) {
  const [ticked, setTicked] = useState([allDevicesKey])
  const options = [
    { uid: allDevicesKey, name: '全部设备' },
    ...items,
    ...(hasUnGroupDevice ? [{ uid: unGroupUid, name: '未分组设备' }] : []),
  ]
  function toggle(uid: string) {
    const next = toggleTarget(ticked, uid)
    setTicked(next)
    onChange(next)
  }
  return (
    <div className={styles.rows}>
      {options.map(({ uid, name }) => (
        <div key={uid} className={styles.row}>
          <Checkbox checked={ticked.includes(uid)} onChange={() => toggle(uid)}>
            {name}
          </Checkbox>
        </div>
      ))}
    </div>
  )
}
