import { useDraggable, useDroppable } from '@dnd-kit/core'
import { type CSSProperties, memo } from 'react'
import type { DeviceItem, DeviceScaleInfo } from '@pages/classroom'
import { RangeSelectItem } from '@pages/range-select'
import { joinClasses } from '@pages/ui-kit'
import { InsertionBar } from '../drag/InsertionBar'
import { DeviceSelectionStore } from './deviceSelectionStore'
import { DeviceTile } from './DeviceTile'
import styles from './ScreenWall.module.css'
import { watchStudent } from './watchStudent'

interface SeatTileProps {
  tile: DeviceItem
  scale: DeviceScaleInfo
  /** Its copy follows the pointer, and the place is empty. */
  isLifted?: boolean
}

/** A tile that can be selected, dragged, dropped on and opened. */
export const SeatTile = memo(function SeatTile({ tile, scale, isLifted }: SeatTileProps) {
  const { uid, position, size, item: device, parentUid } = tile
  const isSelected = DeviceSelectionStore((state) => state.selectedDeviceItemUids.includes(uid))
  const drag = useDraggable({ id: uid, data: { position, size } })
  const drop = useDroppable({ id: uid, data: { position, size } })
  const place: CSSProperties = parentUid
    ? { position: 'relative' }
    : { position: 'absolute', left: position.x * scale.itemScaleX, top: position.y * scale.itemScaleY }
  return (
    <div
      ref={(element) => {
        drag.setNodeRef(element)
        drop.setNodeRef(element)
      }}
      {...drag.listeners}
      className={joinClasses(isLifted && styles.lifted)}
      style={place}
      data-tile={uid}
      onDoubleClick={() => device && watchStudent(device)}
    >
      <RangeSelectItem uKey={uid}>
        <DeviceTile tile={tile} scale={scale} isSelected={isSelected} />
      </RangeSelectItem>
      {parentUid && <InsertionBar uid={uid} />}
    </div>
  )
})
