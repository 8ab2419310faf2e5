import { useDraggable, useDroppable } from '@dnd-kit/core'
import { type CSSProperties, memo, useCallback } from 'react'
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

/**
 * A tile that can be selected, dragged, dropped on and opened. During a drag all of them are drawn again whenever the
 * pointer comes over another one, so there is little in it.
 */
export const SeatTile = memo(function SeatTile({ tile, scale, isLifted }: SeatTileProps) {
  const { uid, position, size, item: device, parentUid } = tile
  const { setNodeRef: setDragged, listeners } = useDraggable({ id: uid, data: { position, size } })
  const { setNodeRef: setTarget } = useDroppable({ id: uid, data: { position, size } })
  const setElement = useCallback(
    (element: HTMLElement | null) => {
      setDragged(element)
      setTarget(element)
    },
    [setDragged, setTarget],
  )
  const place: CSSProperties = parentUid
    ? { position: 'relative' }
    : { position: 'absolute', left: position.x * scale.itemScaleX, top: position.y * scale.itemScaleY }
  return (
    <div
      ref={setElement}
      {...listeners}
      className={joinClasses(isLifted && styles.lifted)}
      style={place}
      data-tile={uid}
      onDoubleClick={() => device && watchStudent(device)}
    >
      <SelectableTile tile={tile} scale={scale} />
    </div>
  )
})

const SelectableTile = memo(function SelectableTile({ tile, scale }: Pick<SeatTileProps, 'tile' | 'scale'>) {
  const { uid, parentUid } = tile
  const isSelected = DeviceSelectionStore((state) => state.selectedDeviceItemUids.includes(uid))
  return (
    <>
      <RangeSelectItem uKey={uid}>
        <DeviceTile tile={tile} scale={scale} isSelected={isSelected} />
      </RangeSelectItem>
      {parentUid && <InsertionBar uid={uid} />}
    </>
  )
})
