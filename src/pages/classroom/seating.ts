import type { Point, Size } from '@shared/geometry'
import type { CancelableEvents } from './deviceManager'
import type { TeachingDevice } from './devices'

export type { Point, Size }

/** One tile of the seating chart, or a group of tiles. Measured in pixels at the normal zoom level. */
export interface DeviceItem {
  type: 'group' | 'normal'
  /** A tile has its device's `clientId`. */
  uid: string
  /** A tile's device; null for a group. */
  item: TeachingDevice | null
  position: Point
  size: Size
  name?: string
  /** Columns that the teacher chose for a group. */
  column?: number
  /** A group's tiles in grid order. */
  children?: DeviceItem[]
  parentUid?: string | null
  /** Only while dragged: place within the dragged rectangle. */
  delta?: Point
}

/** The wall's zoom levels. */
export enum DeviceScaleCategory {
  normal = '1',
  small = '2',
  medium = '3',
  large = '4',
}

export interface DeviceScaleInfo {
  screenScale: number
  itemScaleX: number
  itemScaleY: number
  before?: DeviceScaleCategory
  next?: DeviceScaleCategory
}

/** Stands for all tiles outside of a group. */
export const unGroupUid = 'un_group'

export type DropSide = 'left' | 'right'

/** Each is asked before the change is made; a listener may cancel it. */
export interface DeviceItemEvent {
  createGroup: { group: DeviceItem; addedDevices: DeviceItem[] }
  putGroupChildren: { group: DeviceItem; added: DeviceItem[] }
  removeGroupChildren: { group: DeviceItem; removed: DeviceItem[] }
  moveGroupChildren: { fromGroup: DeviceItem; toGroup: DeviceItem; moved: DeviceItem[] }
  deleteGroup: { group: DeviceItem }
  updateGroupName: { group: DeviceItem; groupName: string }
}

/** Lays out the tiles of the screen wall and keeps the layout of each room. */
export interface DeviceItemManager {
  readonly emitter: CancelableEvents<DeviceItemEvent>
  isInit(): boolean
  /** `size` is the room for tiles. The element itself only reaches as far while something is dragged. */
  init(groupUid: string, canvasElement: HTMLElement, size: Size): void
  sync(devices: TeachingDevice[]): void
  /** Empties the chart. The room's saved layout comes back in its next class. */
  clear(): void
  /** Forgets the saved layout too, of this room or of all rooms. */
  clearCache(allRooms?: boolean): void

  getCanvas(): { position: Point } & Size
  canvasElParentHasWidth(): boolean
  checkNeedReGenerateUnGroupDeviceItems(devices: TeachingDevice[], width: number): boolean
  unGroupItemIsGridLayout(): boolean
  getAllDeviceItems(): DeviceItem[]
  /** Takes and keeps the teacher's own arrangement. */
  setDeviceItems(items: DeviceItem[]): void
  cacheData(items: DeviceItem[]): void

  zoomOut(): void
  zoomIn(): void
  getCurrentScaleInfo(): DeviceScaleInfo
  isLock(): boolean
  lockLayout(): void
  unLockLayout(): void
  sort(items: DeviceItem[]): void
  relayout(): void
  reLayoutWithGroup(groups: DeviceItem[]): DeviceItem[]
  updateSelectItemsPosition(
    items: DeviceItem[],
    selected: DeviceItem[],
    grabbed: DeviceItem,
    offset: Point,
  ): { activeItems: DeviceItem[]; unActiveItems: DeviceItem[] }

  findGroupPosition(items: DeviceItem[]): Point
  createGroup(name: string, tiles: DeviceItem[]): Promise<void>
  updateGroup(group: DeviceItem, tiles: DeviceItem[]): DeviceItem
  updateGroupName(name: string, group: DeviceItem): Promise<void>
  deleteGroup(group: DeviceItem): Promise<void>
  addGroupColumn(group: DeviceItem): void
  deleteGroupColumn(group: DeviceItem): void
  // These three give the new items; the caller stores them.
  putGroupChildren(
    items: DeviceItem[],
    target: DeviceItem,
    added: DeviceItem[],
    confirm?: boolean,
    side?: DropSide,
  ): Promise<DeviceItem[]>
  moveGroupChildren(
    items: DeviceItem[],
    fromGroup: DeviceItem,
    target: DeviceItem,
    moved: DeviceItem[],
    side?: DropSide,
    confirm?: boolean,
  ): Promise<DeviceItem[]>
  removeGroupChildren(
    items: DeviceItem[],
    group: DeviceItem,
    removed: DeviceItem[],
    confirm?: boolean,
  ): Promise<{ newDeviceItems: DeviceItem[]; unGroupItems: DeviceItem[] }>
}
