/*
 * Draws a bar on either side of a tile and lights the one where the dragged tiles would go in. The
 * side follows from where the grabbed tile has been moved to, not from the pointer.
 */
import type { DeviceItem } from '@pages/classroom'
import { DeviceItemManager, findItemByUid, getDropSide, rectOf } from '@pages/features/teaching/seating'
import { joinClasses } from '@pages/ui-kit'
import { moveRect } from './dragSnapping'
import styles from './InsertionBar.module.css'
import { ScreenWallDragStore } from './screenWallDragStore'

/** Shows on which side of a group's tile the dragged ones go in. */
export function InsertionBar({ uid }: Pick<DeviceItem, 'uid'>) {
  const side = ScreenWallDragStore(({ dragOverUid, dragActiveDeviceUid, dragDelata, dragStatus }) => {
    if (dragOverUid !== uid || dragStatus !== 'start') return undefined
    const chart = DeviceItemManager.getAllDeviceItems()
    const [grabbed, target] = [dragActiveDeviceUid, uid].map((one) => findItemByUid(chart, one))
    // Only a single tile has a side to show: a dragged group isn't inserted, and a tile can't go
    // in beside itself.
    if (!target || grabbed?.type !== 'normal' || grabbed.uid === uid) return undefined
    return getDropSide(moveRect(rectOf(grabbed), dragDelata), rectOf(target))
  })
  return (['left', 'right'] as const).map((one) => (
    <i key={one} className={joinClasses(styles.bar, styles[one], side === one && styles.shown)} />
  ))
}
