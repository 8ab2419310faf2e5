import { useDraggable, useDroppable } from '@dnd-kit/core'
import { memo, useState } from 'react'
import type { DeviceItem, DeviceScaleInfo } from '@pages/classroom'
import { joinClasses } from '@pages/ui-kit'
import { DeviceGroupBox } from './DeviceGroupBox'
import { GroupHeader } from './GroupHeader'
import styles from './ScreenWall.module.css'
import { SeatTile } from './SeatTile'

interface SeatGroupProps {
  group: DeviceItem
  scale: DeviceScaleInfo
  isLifted?: boolean
}

/** A group that is dragged by its header and takes in tiles. */
export const SeatGroup = memo(function SeatGroup({ group, scale, isLifted }: SeatGroupProps) {
  const { uid, position, size } = group
  const [isEditing, setEditing] = useState(false)
  const drag = useDraggable({ id: uid, data: { position, size }, disabled: isEditing })
  const drop = useDroppable({ id: uid })
  return (
    <div
      ref={drag.setNodeRef}
      className={joinClasses(styles.group, isLifted && styles.lifted)}
      style={{ left: position.x * scale.itemScaleX, top: position.y * scale.itemScaleY }}
    >
      <DeviceGroupBox
        group={group}
        scale={scale}
        header={
          <div ref={drop.setNodeRef} className={styles.groupHeader} {...drag.listeners}>
            <GroupHeader group={group} isEditing={isEditing} setEditing={setEditing} />
          </div>
        }
      >
        {group.children?.map((tile) => (
          <SeatTile key={tile.uid} tile={tile} scale={scale} />
        ))}
      </DeviceGroupBox>
    </div>
  )
})
