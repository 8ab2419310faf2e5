import { sortBy } from 'lodash-es'
import {
  type AppUserMode,
  BindStatus,
  type DeviceItem,
  DeviceSortKey,
  isTemporary,
  type TeachingDevice,
} from '@pages/classroom'

export const hasSeatCode = (devices?: Pick<TeachingDevice, 'deviceCode'>[]) =>
  Boolean(devices?.some(({ deviceCode }) => typeof deviceCode === 'string' && deviceCode))

export const hasBoundStudent = (devices: Pick<TeachingDevice, 'bindStatus'>[]) =>
  devices.some(({ bindStatus }) => bindStatus === BindStatus.bind)

const isNumber = (code: string | undefined) => /^\d+$/.test(code ?? '')

/** Without a number in the last place, the device comes after those that have one. */
function lastAddressPart(ip: string | undefined) {
  const part = Number(ip ? ip.split('.').at(-1) : 1)
  return Number.isNaN(part) ? Infinity : part
}

/** Tiles in the order of the screen wall, temporary devices at the end. */
export function sortTiles(
  tiles: DeviceItem[],
  sortKey: DeviceSortKey | undefined,
  appUserMode: AppUserMode | null | undefined,
): DeviceItem[] {
  const isTemporaryTile = ({ item }: DeviceItem) => Boolean(item && isTemporary(item, appUserMode))
  const seatOf = ({ item }: DeviceItem) => item?.deviceCode
  const regular = tiles.filter((tile) => !isTemporaryTile(tile))

  const bySeat = () => [
    ...sortBy(
      regular.filter((tile) => isNumber(seatOf(tile))),
      (tile) => Number(seatOf(tile)),
    ),
    ...sortBy(
      regular.filter((tile) => !isNumber(seatOf(tile))),
      [(tile) => !seatOf(tile), (tile) => seatOf(tile) ?? ''],
    ),
  ]
  const sorted = sortKey === DeviceSortKey.seat ? bySeat() : sortBy(regular, ({ item }) => lastAddressPart(item?.ip))
  return [...sorted, ...tiles.filter(isTemporaryTile)]
}
