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

const isGroup = ({ type }: DeviceItem) => type === 'group'
const isTile = ({ type }: DeviceItem) => type === 'normal'

/** Lays out the tiles of the screen wall: a sorted grid, until the teacher arranges them. */
export function createDeviceItemManager({ store, sortDeviceItems, logger }: SeatingTools): DeviceItemManager {
  const emitter = new CancelableEmitter<DeviceItemEvent>()
  const { groupGap, defaultGroupColumns } = seatingConstants

  let canvas: Rect = { position: getCanvasOrigin(), width: 0, height: 0 }
  let canvasElement: HTMLElement | undefined
  let roomUid = ''
  let isInitialised = false
  /** The layout is the teacher's, and is kept for the room. */
  let isCustom = false
  /** The tiles outside of groups stand in the generated grid. */
  let isGrid = false
  /** The saved layout has been applied to these devices, or there is none. */
  let isRestored = false
  let gridWidth: number | undefined
  let seatedUids: string | undefined

  const items = () => store.get().deviceItems
  const scale = () => getScaleInfo(store.get().deviceScaleCategory)
  const isLocked = () => Boolean(store.get().deviceItemLayoutLock)
  const parentWidth = () => canvasElement?.parentElement?.clientWidth ?? 0

  async function confirm<Name extends keyof DeviceItemEvent>(name: Name, change: DeviceItemEvent[Name]) {
    const { success } = await emitter.emitSync(name, change)
    if (!success) throw new Error(`${name} canceled`)
  }

  function clear() {
    isCustom = false
    isRestored = false
    store.set({ deviceItems: [] })
  }

  function forgetLayout() {
    store.get().clearDeviceCacheInfo(roomUid)
    isCustom = false
    isRestored = false
  }

  function setDeviceItems(next: DeviceItem[], save = true) {
    const placed = next.filter(({ position }) => position)
    if (placed.length < next.length) logger.error('DeviceItemManager', 'setDeviceItems', 'exist no position')
    isGrid = false
    store.set({ deviceItems: placed })
    if (save) isCustom = true
    if (isCustom) cacheData(placed)
  }

  const cacheData = (layout: DeviceItem[]) => store.get().setDeviceItemBaseInfo(roomUid, toSavedLayout(layout))

  /** What now overlaps the group goes elsewhere, as one block. */
  function makeRoomFor(group: DeviceItem, others: DeviceItem[]): DeviceItem[] {
    const covered = findOverlappingItems([group], others)
    const rest = others.filter((item) => !covered.includes(item))
    return [...moveItemsToFreeSpace(covered, [group, ...rest], canvas), group, ...rest]
  }

  function restoreSavedLayout(devices: TeachingDevice[]) {
    const layout = store.get().getDeviceItemBaseInfo(roomUid)
    isCustom = false
    if (!layout?.some(({ position }) => position)) {
      isRestored = true
      return
    }
    const { items: seated, newDevices } = seatDevices(layout, devices)
    if (seated.length === 0) return
    const width = parentWidth()
    if (newDevices.length > 0 && width === 0) return

    // A running class reads back what it has just saved whenever its canvas grows.
    const isSameGrid = isGrid && items().length > 0 && newDevices.length === 0
    const added = layoutDevicesInGrid(getCanvasOrigin(), newDevices, width)
    setDeviceItems([...seated, ...moveItemsToFreeSpace(added, seated, canvas)])
    isGrid = isSameGrid
    isRestored = true
  }

  function findGroupPosition(chart: DeviceItem[]) {
    const groups = chart.filter(isGroup)
    const origin = getCanvasOrigin()
    if (groups.length === 0) return origin
    const last = groups.reduce((found, group) => (group.position.x > found.position.x ? group : found))
    return { x: rightOf(rectOf(last)) + groupGap, y: origin.y }
  }

  function sort(
    chart: DeviceItem[],
    { useDragTag = true, canSort = () => true }: { useDragTag?: boolean; canSort?: (item: DeviceItem) => boolean } = {},
  ) {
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

    // The generated grid alone is nothing to remember.
    const isPlainGrid = tiles.length > 0 && groups.length === 0
    if (isPlainGrid) forgetLayout()
    setDeviceItems(sortItemsByPosition([...groups, ...grid]), useDragTag && !isPlainGrid)
    isGrid = true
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
    sort([...groups, ...items().filter(isTile)], { useDragTag: true, canSort: (item) => !isGroup(item) })
  }

  function zoom(direction: 'before' | 'next') {
    const category = scale()[direction]
    if (isLocked() || !category) return
    store.set({ deviceScaleCategory: category })
    if (isGrid) relayout()
  }

  function checkNeedReGenerateUnGroupDeviceItems(devices: TeachingDevice[], width: number) {
    const tiles = items().filter(isTile)
    const known = new Set(devices.map(({ clientId }) => clientId))
    return tiles.length !== devices.length || tiles.some(({ uid }) => !known.has(uid)) || width !== gridWidth
  }

  function sync(devices: TeachingDevice[]) {
    if (!isInitialised || devices.length === 0) return
    const uids = devices.map(getDeviceItemUid).sort().join()
    if (uids !== seatedUids) isRestored = false
    if (!isRestored) restoreSavedLayout(devices)
    seatedUids = uids

    if (!isCustom) {
      const width = parentWidth()
      if (width === 0) return
      if (checkNeedReGenerateUnGroupDeviceItems(devices, width)) {
        sort(layoutDevicesInGrid(getCanvasOrigin(), devices, width), { useDragTag: false })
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
    isInit: () => isInitialised,
    init(groupUid, element) {
      roomUid = groupUid
      canvasElement = element
      canvas = { position: getCanvasOrigin(), width: element.clientWidth, height: element.clientHeight }
      isRestored = false
      isInitialised = true
      gridWidth = undefined
      seatedUids = undefined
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
    unGroupItemIsGridLayout: () => isGrid,
    getAllDeviceItems: items,
    setDeviceItems,
    cacheData,

    zoomOut: () => zoom('before'),
    zoomIn: () => zoom('next'),
    getCurrentScaleInfo: scale,
    isLock: isLocked,
    lockLayout: () => store.get().lockDeviceItemLayout(),
    unLockLayout: () => store.get().unLockDeviceItemLayout(),
    sort,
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
      setDeviceItems(sortItemsByPosition(makeRoomFor(group, others)))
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
      setDeviceItems(groupGeometry.deleteGroup(items(), group))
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
