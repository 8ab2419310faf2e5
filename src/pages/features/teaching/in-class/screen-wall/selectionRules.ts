import type { DeviceItem, TeachingDevice } from '@pages/classroom'
import {
  DeviceItemManager,
  findGroupOfChild,
  getDeviceItemUid,
  getSelectedItems,
} from '@pages/features/teaching/seating'
import { rangeShiftSelect } from '@pages/range-select'

const devicesOf = (tiles: DeviceItem[] = []) => tiles.flatMap(({ item }) => item ?? [])

/** Tiles are selected within one group, or outside of them all. */
export function canSelect(device: TeachingDevice, selectedUids: string[]): boolean {
  if (!device.teachingDeviceUid) return false
  const items = DeviceItemManager.getAllDeviceItems()
  const chosen = getSelectedItems(items, [...selectedUids, getDeviceItemUid(device)])
  return new Set(chosen.map(({ parentUid }) => parentUid ?? null)).size <= 1
}

/** A range runs through the neighbours of the clicked tile. Tiles that were moved by hand have no order to follow. */
export const selectRange: typeof rangeShiftSelect<TeachingDevice> = (key, _, selected, uniqueKey, mayBeSelected) => {
  const items = DeviceItemManager.getAllDeviceItems()
  const group = findGroupOfChild(items, key)
  const isNeighbour = (device: TeachingDevice) => findGroupOfChild(items, uniqueKey(device))?.uid === group?.uid
  if (!selected.every(isNeighbour)) return selected
  if (!group && !DeviceItemManager.unGroupItemIsGridLayout()) return []
  const neighbours = group ? group.children : items.filter(({ type }) => type === 'normal')
  return rangeShiftSelect(key, devicesOf(neighbours), selected, uniqueKey, mayBeSelected)
}
