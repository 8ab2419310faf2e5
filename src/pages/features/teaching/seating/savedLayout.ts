/*
 * Reduces a chart to a plain record of places, and turns such a record back into items once the
 * devices of a class are known. Devices are matched to saved places by uid; a place whose device
 * is absent stays out of the result, and so does a group left without tiles. Devices without a
 * place go back to the caller as `newDevices`.
 */
import { uniqBy } from 'lodash-es'
import type { DeviceItem, TeachingDevice } from '@pages/classroom'
import type { DeviceItemBaseInfo } from '@pages/stores/cross-teaching'
import { updateGroup } from './groupGeometry'
import { getDeviceItemUid } from './seatingLayoutMath'

/** A chart as it is kept for the room's next class: without its devices. */
export const toSavedLayout = (items: DeviceItem[]): DeviceItemBaseInfo[] =>
  items.map(({ uid, type, position, name, size, column, children }) => ({
    uid,
    type,
    position,
    name,
    size,
    column,
    children: children?.map((tile) => ({
      uid: tile.uid,
      type: tile.type,
      position: tile.position,
      size: tile.size,
      children: null,
    })),
  }))

/** What of a saved chart these devices fill, and which of them have no place in it. */
export function seatDevices(layout: DeviceItemBaseInfo[], devices: TeachingDevice[]) {
  const devicesByUid = new Map(devices.map((device) => [getDeviceItemUid(device), device]))
  // Shared by groups and loose tiles, so that a uid saved twice gets only one tile.
  const placed = new Set<string>()
  const seat = ({ uid, type, position, size }: DeviceItemBaseInfo): DeviceItem[] => {
    const item = devicesByUid.get(uid)
    if (!item || placed.has(uid) || !position || !size) return []
    placed.add(uid)
    return [{ uid, type, position, size, item }]
  }

  const groups = layout.flatMap((saved) => {
    if (saved.type !== 'group' || !saved.position) return []
    const tiles = uniqBy(saved.children ?? [], 'uid').flatMap(seat)
    const { uid, name, position, size, column } = saved
    return tiles.length > 0
      ? [updateGroup({ type: 'group', uid, name, position, size, column, item: null }, tiles)]
      : []
  })
  // Runs after the groups, so a device saved both in a group and loose stays in the group.
  const tiles = layout.filter(({ type }) => type === 'normal').flatMap(seat)
  return { items: [...groups, ...tiles], newDevices: devices.filter((device) => !placed.has(getDeviceItemUid(device))) }
}
