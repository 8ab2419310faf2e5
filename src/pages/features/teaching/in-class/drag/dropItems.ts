/*
 * Works out the seating after a drop and returns it; storing it is left to the caller. The dragged
 * items are shifted first, then their kind and the target decide whether they go to free ground,
 * into a group or to another place in one. Where a drop isn't possible, the items come back as
 * they stood.
 */
import type { DeviceItem, DeviceItemManager, Point } from '@pages/classroom'
import { dedupeDeviceItems, updateGroupDevicePosition } from '@pages/features/teaching/seating/groupGeometry'
import {
  findGroupOfChild,
  findItemByUid,
  findOverlappingItems,
  getDropSide,
  getSelectionKind,
  moveItemsToFreeSpace,
  rectOf,
  SeatSelectionKind,
  sortItemsByPosition,
} from '@pages/features/teaching/seating/seatingLayoutMath'

export interface Drop {
  /** What is dragged, where it stood. */
  dragged: DeviceItem[]
  /** The one among them that the pointer holds. */
  grabbed: DeviceItem
  /** What the pointer is over. */
  target: DeviceItem | null
  /**
   * In chart units, with the zoom already divided out.
   */
  offset: Point
}

/** The chart after a drop. Rejects when the teacher declines a change of groups. */
export async function dropItems(manager: DeviceItemManager, drop: Drop): Promise<DeviceItem[]> {
  return sortItemsByPosition(dedupeDeviceItems(await placeItems(manager, drop)))
}

async function placeItems(manager: DeviceItemManager, { dragged, grabbed, target, offset }: Drop) {
  const items = manager.getAllDeviceItems()
  const { activeItems: moved, unActiveItems: others } = manager.updateSelectItemsPosition(
    items,
    dragged,
    grabbed,
    offset,
  )
  // Called only where items end on free ground; tiles that go into a group are meant to lie over
  // it.
  const clear = () => moveItemsToFreeSpace(moved, others, manager.getCanvas())
  const kind = getSelectionKind(dragged)
  if (kind === SeatSelectionKind.group) return [...clear().map(updateGroupDevicePosition), ...others]

  const isOnSelf = dragged.some(({ uid }) => uid === target?.uid)
  const seat = target?.parentUid && !isOnSelf ? target : undefined
  // A function, because `seat` may be missing; it's called only where there is one.
  const side = () => getDropSide(rectOf(findItemByUid(moved, grabbed.uid) ?? grabbed), rectOf(seat!))
  if (kind === SeatSelectionKind.unGroupDevice) {
    return seat ? manager.putGroupChildren(others, seat, moved, true, side()) : [...clear(), ...others]
  }

  // From here on the dragged tiles come out of a group.
  const group = findGroupOfChild(items, grabbed.uid)
  if (!group || isOnSelf || target?.type === 'group') return items
  if (seat) {
    const changesGroup = seat.parentUid !== group.uid
    return manager.moveGroupChildren(others, group, seat, moved, side(), changesGroup)
  }
  // No tile is under the pointer, yet the tiles touch a group, so they neither join it nor leave
  // their own.
  if (findOverlappingItems(moved, others).some(({ type }) => type === 'group')) return items
  const { newDeviceItems, unGroupItems } = await manager.removeGroupChildren(others, group, clear())
  return [...unGroupItems, ...newDeviceItems]
}
