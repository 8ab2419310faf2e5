import { type DeviceItem, type TeachingDevice, unGroupUid } from '@pages/classroom'
import type { DeviceTools } from '../manager/deviceTools'

const devicesOf = (tiles: DeviceItem[] = []) => tiles.flatMap(({ item }) => item ?? [])

/** The devices that sit in the groups of the seating chart; without groups named, all of the class. */
export function devicesOfGroups(
  { store, partners }: Pick<DeviceTools, 'store' | 'partners'>,
  groupUids?: string[] | null,
): TeachingDevice[] {
  if (!groupUids) return store.get().teachingDevices
  const items = partners.seating.getAllDeviceItems()
  const groups = items.filter(({ type, uid }) => type === 'group' && groupUids.includes(uid))
  const ungrouped = groupUids.includes(unGroupUid) ? items.filter(({ type }) => type === 'normal') : []
  return [...groups.flatMap(({ children }) => devicesOf(children)), ...devicesOf(ungrouped)]
}
