import type { DeviceItem, DeviceItemEvent, DeviceItemManager, TeachingDevice } from '@pages/classroom'
import type { CrossTeachingStoreState } from '@pages/stores/cross-teaching'
import type { StoreApi } from '@pages/stores'
import { CancelableEmitter } from '@pages/window-system/CancelableEmitter'
import type { Logger } from '@shared/logger'
import * as groupGeometry from './groupGeometry'
import { moveSelection } from './moveSelection'
import { seatDevices, toSavedLayout } from './savedLayout'
import { getScaleInfo, seatingConstants } from './seatingConstants'
import {
  findItemByUid,
  findOverlappingItems,
  getCanvasOrigin,
  getDeviceItemUid,
  getGroupColumnCount,
  isRectOverlap,
  layoutDevicesInGrid,
  moveItemsToFreeSpace,
  type Rect,
  rectOf,
  rightOf,
  sortItemsByPosition,
} from './seatingLayoutMath'

export interface SeatingTools {
  store: Pick<StoreApi<CrossTeachingStoreState>, 'get' | 'set'>
  /** Tiles in the order that the teacher has chosen. */
  sortDeviceItems(items: DeviceItem[]): DeviceItem[]
  logger: Pick<Logger, 'error'>
}

/**
 * How the tiles outside of groups stand. The generated grid alone is nothing to remember; everything else is the
 * teacher's, and is kept for the room.
 */
type Arrangement = 'nothing' | 'grid' | 'grid beside groups' | 'free'

const isGroup = ({ type }: DeviceItem) => type === 'group'
const isTile = ({ type }: DeviceItem) => type === 'normal'

/** Lays out the tiles of the screen wall: a sorted grid, until the teacher arranges them. */
export function createDeviceItemManager({ store, sortDeviceItems, logger }: SeatingTools): DeviceItemManager {
  const emitter = new CancelableEmitter<DeviceItemEvent>()
  const { groupGap, defaultGroupColumns } = seatingConstants

  let canvas: Rect = { position: getCanvasOrigin(), width: 0, height: 0 }
  /** None until a class has shown its wall. */
  let canvasElement: HTMLElement | undefined
  let roomUid = ''
  let arrangement: Arrangement = 'nothing'
  /** The devices to which the saved layout has been applied, if there is one. */
  let restoredUids: string | undefined
  let gridWidth: number | undefined
  let knownDevices: TeachingDevice[] = []

  const items = () => store.get().deviceItems
  const scale = () => getScaleInfo(store.get().deviceScaleCategory)
  const isLocked = () => Boolean(store.get().deviceItemLayoutLock)
  const isGrid = () => arrangement === 'grid' || arrangement === 'grid beside groups'
  const parentWidth = () => canvasElement?.parentElement?.clientWidth ?? 0

  async function confirm<Name extends keyof DeviceItemEvent>(name: Name, change: DeviceItemEvent[Name]) {
    const { success } = await emitter.emitSync(name, change)
    if (!success) throw new Error(`${name} canceled`)
  }

  function clear() {
    arrangement = 'nothing'
    restoredUids = undefined
    store.set({ deviceItems: [] })
  }

  /** Takes and keeps the teacher's own arrangement. */
  function setDeviceItems(next: DeviceItem[]) {
    const placed = next.filter(({ position }) => position)
    if (placed.length < next.length) logger.error('DeviceItemManager', 'setDeviceItems', 'exist no position')
    arrangement = 'free'
    store.set({ deviceItems: placed })
    cacheData(placed)
  }

  /** The chart that comes of a question. Meanwhile devices may have come, gone or changed. */
  function setAnsweredItems(next: DeviceItem[]) {
    setDeviceItems(next)
    const tiles = next.flatMap((item) => item.children ?? item)
    const uids = new Set(tiles.map(({ uid }) => uid))
    const isComplete = tiles.length === knownDevices.length && knownDevices.every((device) => uids.has(device.clientId))
    if (!isComplete) restoredUids = undefined
    sync(knownDevices)
  }

  function setPlainGrid(grid: DeviceItem[]) {
    arrangement = 'grid'
    restoredUids = undefined
    store.get().clearDeviceCacheInfo(roomUid)
    store.set({ deviceItems: grid })
  }

  const cacheData = (layout: DeviceItem[]) => store.get().setDeviceItemBaseInfo(roomUid, toSavedLayout(layout))

  /** What now overlaps the group goes elsewhere, as one block. */
  function makeRoomFor(group: DeviceItem, others: DeviceItem[]): DeviceItem[] {
    const covered = findOverlappingItems([group], others)
    const rest = others.filter((item) => !covered.includes(item))
    return [...moveItemsToFreeSpace(covered, [group, ...rest], canvas), group, ...rest]
  }

  /** false: nothing of it fits these devices, or the wall isn't there yet. */
  function restoreSavedLayout(devices: TeachingDevice[]): boolean {
    // A running class reads back what it has just saved whenever its canvas grows.
    const wasGrid = isGrid() && items().length > 0
    arrangement = isGrid() ? 'grid' : 'nothing'
    const layout = store.get().getDeviceItemBaseInfo(roomUid)
    if (!layout?.some(({ position }) => position)) return true
    const { items: seated, newDevices } = seatDevices(layout, devices)
    const width = parentWidth()
    if (seated.length === 0 || (newDevices.length > 0 && width === 0)) return false

    const added = layoutDevicesInGrid(getCanvasOrigin(), newDevices, width)
    setDeviceItems([...seated, ...moveItemsToFreeSpace(added, seated, canvas)])
    if (wasGrid && newDevices.length === 0) arrangement = 'grid beside groups'
    return true
  }

  function findGroupPosition(chart: DeviceItem[]) {
    const groups = chart.filter(isGroup)
    const origin = getCanvasOrigin()
    if (groups.length === 0) return origin
    const last = groups.reduce((found, group) => (group.position.x > found.position.x ? group : found))
    return { x: rightOf(rectOf(last)) + groupGap, y: origin.y }
  }

  function sort(chart: DeviceItem[], canSort: (group: DeviceItem) => boolean = () => true) {
    // While no devices are known, the layout of the room mustn't be taken for an empty one.
    if (chart.length === 0) return
    const groups = chart
      .filter(isGroup)
      .map((group) =>
        canSort(group) ? groupGeometry.updateGroup(group, sortDeviceItems(group.children ?? [])) : group,
      )
    const tiles = sortDeviceItems(chart.filter(isTile))
    const start = findGroupPosition(groups)
    const { itemScaleX } = scale()
    const limit = Math.min(parentWidth() / itemScaleX, (canvas.width - start.x) / itemScaleX)
    const devices = tiles.flatMap(({ item }) => item ?? [])
    const grid = layoutDevicesInGrid(start, devices, limit)

    if (groups.length === 0) return setPlainGrid(sortItemsByPosition(grid))
    setDeviceItems(sortItemsByPosition([...groups, ...grid]))
    arrangement = 'grid beside groups'
  }

  function reLayoutWithGroup(groups: DeviceItem[]) {
    let position = getCanvasOrigin()
    return groups.map((group) => {
      const moved = groupGeometry.updateGroupDevicePosition({ ...group, position })
      position = { x: rightOf(rectOf(moved)) + groupGap, y: position.y }
      return moved
    })
  }

  function relayout() {
    if (isLocked()) return
    const groups = reLayoutWithGroup(items().filter(isGroup))
    sort([...groups, ...items().filter(isTile)], () => false)
  }

  function zoom(direction: 'before' | 'next') {
    const category = scale()[direction]
    if (isLocked() || !category) return
    store.set({ deviceScaleCategory: category })
    if (isGrid()) relayout()
  }

  function checkNeedReGenerateUnGroupDeviceItems(devices: TeachingDevice[], width: number) {
    const tiles = items().filter(isTile)
    const known = new Set(devices.map(({ clientId }) => clientId))
    return tiles.length !== devices.length || tiles.some(({ uid }) => !known.has(uid)) || width !== gridWidth
  }

  function sync(devices: TeachingDevice[]) {
    knownDevices = devices
    if (!canvasElement || devices.length === 0) return
    const uids = devices.map(getDeviceItemUid).sort().join()
    if (uids !== restoredUids) restoredUids = restoreSavedLayout(devices) ? uids : undefined

    if (arrangement === 'nothing' || arrangement === 'grid') {
      const width = parentWidth()
      if (width === 0) return
      if (checkNeedReGenerateUnGroupDeviceItems(devices, width)) {
        sort(layoutDevicesInGrid(getCanvasOrigin(), devices, width))
        gridWidth = width
        return
      }
    }
    const byUid = new Map(devices.map((device) => [device.clientId, device]))
    const renew = (item: DeviceItem): DeviceItem =>
      isGroup(item)
        ? { ...item, children: item.children?.map(renew) }
        : { ...item, item: byUid.get(item.uid) ?? item.item }
    store.set({ deviceItems: items().map(renew) })
  }

  function setColumns(group: DeviceItem, column: number) {
    const resized = groupGeometry.updateGroup({ ...group, column }, group.children ?? [])
    setDeviceItems(
      makeRoomFor(
        resized,
        items().filter(({ uid }) => uid !== group.uid),
      ),
    )
  }

  const manager: DeviceItemManager = {
    emitter,
    isInit: () => canvasElement !== undefined,
    init(groupUid, element, size) {
      roomUid = groupUid
      canvasElement = element
      canvas = { position: getCanvasOrigin(), ...size }
      restoredUids = undefined
      gridWidth = undefined
    },
    sync,
    clear,
    clearCache(allRooms = false) {
      store.get().clearDeviceCacheInfo(allRooms ? undefined : roomUid)
      clear()
    },

    getCanvas: () => canvas,
    canvasElParentHasWidth: () => parentWidth() > 0,
    checkNeedReGenerateUnGroupDeviceItems,
    unGroupItemIsGridLayout: isGrid,
    getAllDeviceItems: items,
    setDeviceItems: setAnsweredItems,
    cacheData,

    zoomOut: () => zoom('before'),
    zoomIn: () => zoom('next'),
    getCurrentScaleInfo: scale,
    isLock: isLocked,
    lockLayout: () => store.get().lockDeviceItemLayout(),
    unLockLayout: () => store.get().unLockDeviceItemLayout(),
    sort: (chart) => sort(chart),
    relayout,
    reLayoutWithGroup,
    updateSelectItemsPosition: (chart, selected, grabbed, offset) =>
      moveSelection(chart, selected, grabbed, offset, canvas, scale()),

    findGroupPosition,
    async createGroup(name, tiles) {
      const place = findGroupPosition(items())
      const unsorted = groupGeometry.createGroup(name, tiles, place)
      const group = groupGeometry.updateGroup(unsorted, sortDeviceItems(unsorted.children ?? []))
      await confirm('createGroup', { group, addedDevices: tiles })
      const others = items().filter(({ uid }) => !tiles.some((tile) => tile.uid === uid))
      setAnsweredItems(sortItemsByPosition(makeRoomFor(group, others)))
    },
    updateGroup: groupGeometry.updateGroup,
    async updateGroupName(name, group) {
      await confirm('updateGroupName', { group, groupName: name })
      const renamed = items().map((item) => (item.uid === group.uid ? { ...item, name } : item))
      store.set({ deviceItems: renamed })
      cacheData(renamed)
    },
    async deleteGroup(group) {
      await confirm('deleteGroup', { group })
      setAnsweredItems(groupGeometry.deleteGroup(items(), group))
    },
    addGroupColumn(group) {
      const first = (group.children?.length ?? 0) > 1 ? defaultGroupColumns + 1 : defaultGroupColumns
      setColumns(group, group.column ? (group.column + 1) % 10 : first)
    },
    deleteGroupColumn(group) {
      const columns = getGroupColumnCount(group)
      if (columns >= defaultGroupColumns) setColumns(group, columns - 1)
    },

    async putGroupChildren(chart, target, added, asks = true, side = 'right') {
      const former = findItemByUid(chart, target.parentUid)
      if (asks && former) await confirm('putGroupChildren', { group: former, added })
      const group = groupGeometry.putGroupChildren(chart, target, added, side)
      const covered = (item: DeviceItem) => item.uid !== group.uid && isRectOverlap(rectOf(item), rectOf(group))
      if (!chart.some(covered)) return chart.map((item) => (item.uid === group.uid ? group : item))
      return makeRoomFor(
        group,
        chart.filter(({ uid }) => uid !== group.uid),
      )
    },
    async moveGroupChildren(chart, fromGroup, target, moved, side = 'right', asks = true) {
      const toGroup = findItemByUid(chart, target.parentUid)
      if (asks && toGroup) await confirm('moveGroupChildren', { fromGroup, toGroup, moved })
      const { newDeviceItems, unGroupItems } = await manager.removeGroupChildren(chart, fromGroup, moved, false)
      return manager.putGroupChildren(newDeviceItems, target, unGroupItems, false, side)
    },
    async removeGroupChildren(chart, group, removed, asks = true) {
      if (asks) await confirm('removeGroupChildren', { group, removed })
      const { group: rest, unGroupItems } = groupGeometry.removeGroupChildren(group, removed)
      const newDeviceItems = chart.flatMap((item) => {
        if (item.uid !== group.uid) return [item]
        return rest.children!.length > 0 ? [rest] : []
      })
      return { newDeviceItems, unGroupItems }
    },
  }
  return manager
}
