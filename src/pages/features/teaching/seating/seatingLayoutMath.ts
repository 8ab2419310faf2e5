/*
 * Holds the geometry and lookups that the chart's other modules build on: rectangles, overlap,
 * selection, grid layout and drop side. Sizes and positions are in unscaled units, those of the
 * normal zoom level. The functions change none of their arguments; moved items are new objects,
 * and a group's tiles carry positions of their own that have to be shifted along with it.
 */
import type { DeviceItem, DropSide, Point, Size, TeachingDevice } from '@pages/classroom'
import { findFreePosition } from './findFreePosition'
import { seatingConstants } from './seatingConstants'

const { tileWidth, tileHeight, gridGapX, gridGapY, canvasOrigin, defaultGroupColumns } = seatingConstants

export type Rect = { position: Point } & Size

export enum SeatSelectionKind {
  group = 'group',
  /** Tiles inside of a group. */
  groupDevice = 'groupDevice',
  unGroupDevice = 'unGroupDevice',
}

export const rectOf = ({ position, size }: Pick<DeviceItem, 'position' | 'size'>): Rect => ({ position, ...size })
export const rightOf = ({ position, width }: Rect) => position.x + width
export const bottomOf = ({ position, height }: Rect) => position.y + height
export const plus = (a: Point, b: Point): Point => ({ x: a.x + b.x, y: a.y + b.y })
export const minus = (a: Point, b: Point): Point => ({ x: a.x - b.x, y: a.y - b.y })

/**
 * Returns a new object, so callers don't share the constant.
 */
export const getCanvasOrigin = (): Point => ({ ...canvasOrigin })
export const getDeviceItemUid = ({ clientId }: Pick<TeachingDevice, 'clientId'>) => clientId

/** The box around the items. There is at least one. */
export function getBoundingRect(items: Pick<DeviceItem, 'position' | 'size'>[]): Rect {
  // The list must not be empty: `Math.min` of nothing is Infinity, and the box would be
  // meaningless.
  const rects = items.map(rectOf)
  const x = Math.min(...rects.map(({ position }) => position.x))
  const y = Math.min(...rects.map(({ position }) => position.y))
  return {
    position: { x, y },
    width: Math.max(...rects.map(rightOf)) - x,
    height: Math.max(...rects.map(bottomOf)) - y,
  }
}

/** Rectangles that only touch don't overlap. */
export const isRectOverlap = (a: Rect, b: Rect) =>
  a.position.x < rightOf(b) && rightOf(a) > b.position.x && a.position.y < bottomOf(b) && bottomOf(a) > b.position.y

/**
 * An item is not compared with itself, because equal uids are skipped. `items` may therefore be a
 * part of `list`.
 */
export const findOverlappingItems = (items: DeviceItem[], list: DeviceItem[]) =>
  list.filter((listed) => items.some((item) => item.uid !== listed.uid && isRectOverlap(rectOf(item), rectOf(listed))))

export const findGroupOfChild = (items: DeviceItem[], uid: string) =>
  items.find(({ children }) => children?.some((child) => child.uid === uid)) ?? null

/**
 * Searches groups as well as the tiles in them. No uid, or an unknown one, gives null.
 */
export const findItemByUid = (items: DeviceItem[], uid?: string | null) =>
  items.flatMap((item) => [item, ...(item.children ?? [])]).find((item) => item.uid === uid) ?? null

/** A chosen group alone, or else the chosen tiles, wherever they are. */
export function getSelectedItems(items: DeviceItem[], uids: string[]): DeviceItem[] {
  const isChosen = ({ uid }: DeviceItem) => uids.includes(uid)
  const group = items.find((item) => item.type === 'group' && isChosen(item))
  // A chosen group wins over tiles chosen at the same time, and only the first such group is
  // returned.
  if (group) return [group]
  return items.flatMap((item) => (item.type === 'group' ? (item.children ?? []) : [item])).filter(isChosen)
}

export function getSelectionKind(items: DeviceItem[]): SeatSelectionKind {
  // One group among the items decides the kind; after that, a single tile with a parent is enough
  // for `groupDevice`.
  if (items.some(({ type }) => type === 'group')) return SeatSelectionKind.group
  return items.some(({ parentUid }) => parentUid) ? SeatSelectionKind.groupDevice : SeatSelectionKind.unGroupDevice
}

/**
 * By rows from the top, and from left to right where y is exactly equal. `toSorted` leaves the
 * given array as it is.
 */
export const sortItemsByPosition = (items: DeviceItem[]) =>
  items.toSorted((a, b) => a.position.y - b.position.y || a.position.x - b.position.x)

/** Columns in which a group's tiles stand. */
export const getGroupColumnCount = ({ column, children = [] }: Pick<DeviceItem, 'column' | 'children'>) =>
  column || (children.length > 1 ? defaultGroupColumns : 1)

/** Columns for which a group has room. */
export const getGroupGridColumns = ({ column }: Pick<DeviceItem, 'column'>) => column || defaultGroupColumns

/** Tiles for the devices, row by row; a row ends before `maxWidth`. */
export function layoutDevicesInGrid(origin: Point, devices: TeachingDevice[], maxWidth: number): DeviceItem[] {
  let [x, row] = [origin.x, 0]
  return devices.map((device, index) => {
    if (index > 0) x += tileWidth + gridGapX
    // A tile that would end exactly at `maxWidth` wraps too. From x 20 with a `maxWidth` of 444,
    // the third tile would span 308 to 444 and goes to the next row.
    if (x + tileWidth >= maxWidth) {
      x = origin.x
      row++
    }
    return {
      type: 'normal',
      uid: getDeviceItemUid(device),
      item: device,
      position: { x, y: origin.y + row * (tileHeight + gridGapY) },
      size: { width: tileWidth, height: tileHeight },
    }
  })
}

/** Shifts the items as one block to where they cover nothing. */
export function moveItemsToFreeSpace(items: DeviceItem[], occupied: DeviceItem[], canvas: Rect): DeviceItem[] {
  if (items.length === 0) return items
  const block = getBoundingRect(items)
  // The items are placed by their common box, so gaps between them count as taken.
  const place = findFreePosition(block, occupied.map(rectOf), canvas, { x: gridGapX, y: gridGapY })
  const shift = minus(place, block.position)
  // Without a shift the same array comes back, not a copy.
  return shift.x || shift.y ? items.map((item) => shiftItem(item, shift)) : items
}

/** A group takes its tiles along. */
const shiftItem = (item: DeviceItem, shift: Point): DeviceItem => ({
  ...item,
  position: plus(item.position, shift),
  ...(item.children && { children: item.children.map((child) => shiftItem(child, shift)) }),
})

/** On which side of the target a dragged rectangle goes in. */
export function getDropSide(dragged: Rect, target: Rect): DropSide {
  const [left, right] = [target.position.x, rightOf(target)]
  const middle = (left + right) / 2
  const edge = dragged.position.x
  // The dragged left edge decides while it is within the target. For a target from 100 to 236 the
  // middle is 168: an edge at 150 gives left, one at 200 right.
  if (edge >= left && edge <= right) return edge < middle ? 'left' : 'right'
  const otherEdge = rightOf(dragged)
  // Otherwise the right edge decides: at 156 it gives left, at 176 right. A rectangle that misses
  // the target altogether also counts as right.
  return otherEdge > left && otherEdge < middle ? 'left' : 'right'
}
