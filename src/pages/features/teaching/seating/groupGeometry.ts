import { partition, uniqBy } from 'lodash-es'
import type { DeviceItem, DropSide, Point, Size } from '@pages/classroom'
import { uuid } from '@shared/registry'
import { seatingConstants } from './seatingConstants'
import { findItemByUid, getGroupColumnCount, type Rect } from './seatingLayoutMath'

const { tileWidth, tileHeight, containerPadding, gridColumnPadding, gridRowPadding } = seatingConstants
const { groupHeaderHeight, groupBottomPadding, defaultGroupColumns } = seatingConstants

const getDeviceSize = (): Size => ({ width: tileWidth, height: tileHeight })

/** Rows of a group, and what it has in height and width beside its tiles. */
function getGroupGridMetrics(count: number, columns: number) {
  const [aside, above] = [2 * containerPadding, groupHeaderHeight + groupBottomPadding]
  if (count <= 1) return { rows: count, columns, horizontal: aside, vertical: above }
  const rows = Math.ceil(count / columns)
  return {
    rows,
    columns,
    horizontal: gridColumnPadding * (columns - 1) + aside,
    vertical: gridRowPadding * (rows - 1) + above,
  }
}

/** The box of a group. Without a column count of its own, it is no wider than its tiles need. */
function generateGroupRect(position: Point, tiles: DeviceItem[], column?: number): Rect {
  const { rows, horizontal, vertical } = getGroupGridMetrics(tiles.length, column || defaultGroupColumns)
  const columns = tiles.length === 0 ? 0 : column || Math.min(tiles.length, defaultGroupColumns)
  const { width, height } = tiles[0]?.size ?? getDeviceSize()
  return { position, width: columns * width + horizontal, height: rows * height + vertical }
}

/** Puts each tile where the group's grid has it. */
export function updateGroupDevicePosition(group: DeviceItem): DeviceItem {
  const columns = getGroupColumnCount(group)
  const { x, y } = group.position
  const children = (group.children ?? []).map((tile, index) => ({
    ...tile,
    position: {
      x: x + containerPadding + (index % columns) * (tile.size.width + gridColumnPadding),
      y: y + groupHeaderHeight + Math.floor(index / columns) * (tile.size.height + gridRowPadding),
    },
  }))
  return { ...group, children }
}

/** The group with these tiles. */
export function updateGroup(group: DeviceItem, tiles: DeviceItem[]): DeviceItem {
  const { width, height } = generateGroupRect(group.position, tiles, group.column)
  const children = tiles.map((tile) => ({ ...tile, parentUid: group.uid }))
  return updateGroupDevicePosition({ ...group, children, size: { width, height } })
}

export const createGroup = (name: string, tiles: DeviceItem[], position: Point): DeviceItem =>
  updateGroup({ type: 'group', uid: uuid(), item: null, name, position, size: { width: 0, height: 0 } }, tiles)

const outOfGroup = (tile: DeviceItem): DeviceItem => ({ ...tile, parentUid: null })

/** The target's group with the tiles beside the target. */
export function putGroupChildren(items: DeviceItem[], target: DeviceItem, added: DeviceItem[], side: DropSide) {
  const group = findItemByUid(items, target.parentUid)
  if (!group) throw new Error(`The tile ${target.uid} is in no group.`)
  const tiles = [...(group.children ?? [])]
  const place = tiles.findIndex(({ uid }) => uid === target.uid) + (side === 'right' ? 1 : 0)
  return updateGroup(group, uniqBy(tiles.toSpliced(place, 0, ...added), 'uid'))
}

export function removeGroupChildren(group: DeviceItem, removed: DeviceItem[]) {
  const isRemoved = ({ uid }: DeviceItem) => removed.some((tile) => tile.uid === uid)
  const staying = (group.children ?? []).filter((tile) => !isRemoved(tile))
  return { group: updateGroup(group, staying), unGroupItems: removed.map(outOfGroup) }
}

/** Its tiles stay where they are. */
export const deleteGroup = (items: DeviceItem[], group: DeviceItem): DeviceItem[] => [
  ...items.filter(({ uid }) => uid !== group.uid),
  ...(group.children ?? []).map(outOfGroup),
]

/** Each tile once: in the first group that has it, or else outside. */
export function dedupeDeviceItems(items: DeviceItem[]): DeviceItem[] {
  const seen = new Set<string>()
  const isNew = ({ uid }: DeviceItem) => !seen.has(uid) && Boolean(seen.add(uid))
  const [groups, tiles] = partition(items, ({ type }) => type === 'group')
  const cleaned = groups.map((group) => {
    const children = group.children ?? []
    const own = children.filter(isNew)
    return own.length < children.length ? updateGroup(group, own) : group
  })
  return [...cleaned, ...tiles.filter(isNew)]
}
