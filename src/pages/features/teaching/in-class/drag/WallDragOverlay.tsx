/*
 * Draws what hangs on the pointer during a drag. The content reads the grabbed uid and the box
 * around all dragged items from the drag store. A group is drawn whole; tiles are laid out in a
 * box of their own, each at its distance from the box's corner.
 */
import { DragOverlay, type DropAnimation } from '@dnd-kit/core'
import type { DeviceScaleInfo } from '@pages/classroom'
import { DeviceItemManager, findItemByUid, getSelectedItems } from '@pages/features/teaching/seating'
import { joinClasses } from '@pages/ui-kit'
import { DeviceGroupBox } from '../screen-wall/DeviceGroupBox'
import { DeviceTile } from '../screen-wall/DeviceTile'
import { ScreenWallDragStore } from './screenWallDragStore'
import styles from './WallDragOverlay.module.css'

const dropAnimation: DropAnimation = {
  duration: 50,
  // Two equal keyframes keep the copy still for the 50 ms, in place of the library's flight back
  // to where the drag began.
  keyframes: () => [{ opacity: 1 }, { opacity: 1 }],
  sideEffects: null,
}

/** Copies of the dragged items, which follow the pointer. */
export function WallDragOverlay({ scale }: { scale: DeviceScaleInfo }) {
  return (
    <DragOverlay className={styles.overlay} dropAnimation={dropAnimation}>
      <DraggedItems scale={scale} />
    </DragOverlay>
  )
}

function DraggedItems({ scale }: { scale: DeviceScaleInfo }) {
  const { grabbedUid, box } = ScreenWallDragStore(({ dragActiveDeviceUid, dragOverlayRect }) => ({
    grabbedUid: dragActiveDeviceUid,
    box: dragOverlayRect,
  }))
  const chart = DeviceItemManager.getAllDeviceItems()
  const grabbed = findItemByUid(chart, grabbedUid)
  // The uid is set with the first move, so a mere press draws nothing.
  if (!grabbed || !box) return null
  if (grabbed.type === 'group') return <DeviceGroupBox group={grabbed} scale={scale} />

  const { itemScaleX, itemScaleY } = scale
  // With the box at x 20 and the grabbed tile at 156, the box is shifted by -136, which brings the
  // grabbed copy to 0.
  const { x, y } = box.position
  const tiles = getSelectedItems(chart, box.extra)
  return (
    <div
      className={joinClasses(styles.box, tiles.length > 1 && styles.several)}
      style={{
        width: box.width * itemScaleX,
        height: box.height * itemScaleY,
        // The grabbed tile's copy stays where the pointer took it.
        left: (x - grabbed.position.x) * itemScaleX,
        top: (y - grabbed.position.y) * itemScaleY,
      }}
    >
      {tiles.map((tile) => (
        <div
          key={tile.uid}
          className={styles.tile}
          style={{ left: (tile.position.x - x) * itemScaleX, top: (tile.position.y - y) * itemScaleY }}
        >
          <DeviceTile tile={tile} scale={scale} isSelected isCopy />
        </div>
      ))}
    </div>
  )
}
