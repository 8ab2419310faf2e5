/*
 * Runs the chart together with its confirmation, broadcast and discussion followers, and checks
 * where tiles stand, what is saved for the room and what the teacher gets to read. Before each
 * test a new store and a chart are made; opening another chart on the same store plays the room's
 * next class. The simulated teacher answers with `agrees`, and questions and messages alike are
 * collected in `told`, in the order they come.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { type DeviceItemManager, DeviceScaleCategory, type TeachingDevice } from '@pages/classroom'
import { confirmGroupChanges } from './confirmGroupChanges'
import { followBroadcast, followDiscussion } from './followGroupChanges'
import { canvasOnWall, openTestChart, openTestRooms } from './testing/openTestChart'
import { findOverlappingItems, getSelectedItems } from './seatingLayoutMath'

/**
 * Only `clientId` is filled in. The ids count up from `first`, so `devices(2, 20)` gives '20' and
 * '21'.
 */
const devices = (count: number, first = 1) =>
  Array.from({ length: count }, (_, index) => ({ clientId: `${first + index}` }) as TeachingDevice)

let store: ReturnType<typeof openTestRooms>
let chart: DeviceItemManager
let agrees: boolean
let told: string[]

/** The next class in the room. */
function openChart() {
  chart = openTestChart(600, store).chart
  confirmGroupChanges(chart.emitter, {
    items: chart.getAllDeviceItems,
    // `agrees` is read when the question comes, so a test can change the answer midway.
    async ask({ title, content = '' }) {
      told.push(title + content)
      return agrees
    },
    showMessage: ({ msg }) => void told.push(msg),
  })
}

beforeEach(() => {
  // A new store for each test keeps a layout saved by one test out of the next. `openChart` needs
  // it, so it comes last.
  store = openTestRooms()
  ;[agrees, told] = [true, []]
  openChart()
})

const items = () => chart.getAllDeviceItems()
const places = () => items().map(({ uid, position: { x, y } }) => `${uid}: ${x},${y}`)
const group = (name: string) => items().find((item) => item.name === name)!
const tilesOf = (name: string) => group(name).children!.map(({ uid }) => uid)
const tiles = (...uids: string[]) => getSelectedItems(items(), uids)
const saved = () => store.get().getDeviceItemBaseInfo('room-1')
/**
 * Compares groups and loose tiles with each other; tiles inside a group are not looked at.
 */
const isClear = () => items().every((item) => findOverlappingItems([item], items()).length === 0)

test('tiles fill rows of the wall, which is nothing to remember', () => {
  chart.sync(devices(5))
  // A step is 136 + 8 = 144 wide. A fifth tile at 596 would end at 732, beyond the wall's 600, so
  // it begins the next row at 16 + 106 + 8 = 130.
  expect(places()).toEqual(['1: 20,16', '2: 164,16', '3: 308,16', '4: 452,16', '5: 20,130'])
  expect(saved()).toBeNull()
})

test('a group comes first, the others make room, and the next class finds it all again', async () => {
  chart.sync(devices(12))
  // The uids come in reverse, but `getSelectedItems` keeps the order of the chart, so the group
  // holds 1 before 2.
  await chart.createGroup('A组', tiles('2', '1'))
  // The width is 8 + 136 + 4 + 136 + 8 = 292, the height 36 + 106 + 8 = 150.
  expect(group('A组')).toMatchObject({ position: { x: 20, y: 16 }, size: { width: 292, height: 150 } })
  // Ten loose tiles and the group make 11 items.
  expect([tilesOf('A组'), items().length, isClear()]).toEqual([['1', '2'], 11, true])

  const layout = places()
  chart.clear()
  openChart()
  chart.sync(devices(12))
  expect([places(), tilesOf('A组')]).toEqual([layout, ['1', '2']])

  // One more device, and one of the group's is away.
  chart.sync(devices(12, 2))
  expect([tilesOf('A组'), tiles('13').length, isClear()]).toEqual([['2'], 1, true])
})

test('an empty wall changes nothing of the layout of its room', async () => {
  chart.sync(devices(3))
  await chart.createGroup('A组', tiles('1'))
  chart.relayout()
  const layout = saved()
  chart.clear()
  chart.init('room-1', canvasOnWall(600), { width: 1800, height: 1200 })
  chart.zoomIn()
  chart.relayout()
  chart.sort(items())
  // The three entries are the group and the loose tiles 2 and 3. None of the calls made on the
  // empty chart may overwrite them.
  expect([layout?.length, saved()]).toEqual([3, layout])
})

test('a layout of devices that are all gone gives way to the grid', async () => {
  chart.sync(devices(3))
  await chart.createGroup('A组', tiles('1'))
  openChart()
  // Neither 20 nor 21 has a place in the saved layout, so nothing of it is left to show and it is
  // dropped from the store as well.
  chart.sync(devices(2, 20))
  expect([places(), saved()]).toEqual([['20: 20,16', '21: 164,16'], null])
})

test('a device that changes keeps its place', async () => {
  chart.sync(devices(3))
  await chart.createGroup('A组', tiles('1'))
  const before = places()
  chart.sync(devices(3).map((device) => ({ ...device, ip: '10.0.0.1' })))
  expect(places()).toEqual(before)
  // Tile 1 is inside the group and tile 2 is loose, so both ways of replacing a device are
  // covered.
  expect(tiles('1', '2').map(({ item }) => item!.ip)).toEqual(['10.0.0.1', '10.0.0.1'])
})

test('tiles go into a group, on to another and out again', async () => {
  chart.sync(devices(8))
  await chart.createGroup('A组', tiles('1', '2'))
  await chart.createGroup('B组', tiles('3'))
  // The second group begins after the first one and the group gap: 20 + 292 + 24 = 336.
  expect(group('B组').position).toEqual({ x: 336, y: 16 })

  const others = items().filter(({ uid }) => uid !== '4')
  // The dragged tile 4 is left out of the list and passed on its own. Dropped to the right of tile
  // 1, it lands between 1 and 2.
  chart.setDeviceItems(await chart.putGroupChildren(others, tiles('1')[0], tiles('4'), true, 'right'))
  expect(tilesOf('A组')).toEqual(['1', '4', '2'])

  chart.setDeviceItems(await chart.moveGroupChildren(items(), group('B组'), tiles('2')[0], tiles('3'), 'left'))
  // Tile 3 was the only one in B组, so moving it away removes that group.
  expect([tilesOf('A组'), group('B组'), isClear()]).toEqual([['1', '4', '3', '2'], undefined, true])

  const { newDeviceItems, unGroupItems } = await chart.removeGroupChildren(items(), group('A组'), tiles('1', '4'))
  // The result comes in two parts, and both must be put back or the tiles taken out would vanish
  // from the chart.
  chart.setDeviceItems([...newDeviceItems, ...unGroupItems])
  expect([tilesOf('A组'), tiles('1')[0].parentUid]).toEqual([['3', '2'], null])
  expect(told).toEqual([
    '确认分配至A组分组？',
    '确认变更分组？变更后，所选设备移动至分组A组，且原分组由于无设备将会自动删除',
    '确认移出A组分组？确认后，所选设备属于未分组设备',
  ])
})

test('devices that come, go and change while the teacher is asked stand on the wall as they are', async () => {
  chart.sync(devices(4))
  await chart.createGroup('A组', tiles('1', '2'))
  const others = items().filter(({ uid }) => uid !== '3')
  // Not awaited yet, so the sync below happens while the question is still open: device 1 leaves,
  // 5 arrives and the others get a new ip.
  const answered = chart.putGroupChildren(others, tiles('2')[0], tiles('3'))
  chart.sync(devices(4, 2).map((device) => ({ ...device, ip: '10.0.0.1' })))
  chart.setDeviceItems(await answered)
  // `others` was read before the sync and still holds the old devices, yet the result must not
  // bring device 1 back.
  expect([tilesOf('A组'), tiles('1')]).toEqual([['2', '3'], []])
  expect(tiles('2', '3', '4', '5').map(({ item }) => item!.ip)).toEqual(Array(4).fill('10.0.0.1'))
})

test('a device that goes and comes back while its group is deleted has one tile', async () => {
  chart.sync(devices(3))
  await chart.createGroup('A组', tiles('1', '2'))
  const deleted = chart.deleteGroup(group('A组'))
  // Device 1 disappears here and returns with the next sync, both before the deletion has
  // finished.
  chart.sync(devices(2, 2))
  chart.sync(devices(3))
  await deleted
  expect(
    items()
      .map(({ uid }) => uid)
      .sort(),
  ).toEqual(['1', '2', '3'])
})

test('what the teacher declines does not happen', async () => {
  chart.sync(devices(4))
  await chart.createGroup('A组', tiles('1', '2'))
  await chart.createGroup('B组', tiles('3'))
  agrees = false
  const before = places()
  await expect(chart.deleteGroup(group('A组'))).rejects.toThrow('deleteGroup canceled')
  await expect(chart.createGroup('', tiles('4'))).rejects.toThrow('createGroup canceled')
  await expect(chart.updateGroupName('A组', group('B组'))).rejects.toThrow('updateGroupName canceled')
  // A group may keep its own name: this neither rejects nor adds to `told`.
  await chart.updateGroupName('B组', group('B组'))
  expect([places(), told]).toEqual([
    before,
    ['确认删除该分组？删除后，该分组不可恢复', '分组名称不能为空', '分组名称已经存在'],
  ])
})

test('a group gets wider and narrower, and pushes its neighbours away', async () => {
  chart.sync(devices(8))
  await chart.createGroup('A组', tiles('1', '2', '3', '4', '5'))
  const sizes = []
  // The methods are called without the chart in front of them, so they must not depend on `this`.
  for (const change of [
    chart.addGroupColumn,
    chart.deleteGroupColumn,
    chart.deleteGroupColumn,
    chart.deleteGroupColumn,
  ]) {
    change(group('A组'))
    sizes.push([group('A组').column, group('A组').size.width, isClear()])
  }
  // Three columns take 3 × 136 + 2 × 4 + 2 × 8 = 432. The last deletion finds a single column and
  // leaves it.
  expect(sizes).toEqual([
    [3, 432, true],
    [2, 292, true],
    [1, 152, true],
    [1, 152, true],
  ])
})

test('zooming lays the grid out anew, unless the layout is locked', () => {
  chart.sync(devices(5))
  chart.zoomIn()
  // At the medium level a tile is 200 pixels wide instead of 136, so the wall shows 600 × 136 /
  // 200 = 408 units. A third tile would end at 444 and wraps.
  expect(places()).toEqual(['1: 20,16', '2: 164,16', '3: 20,130', '4: 164,130', '5: 20,244'])
  chart.lockLayout()
  chart.zoomIn()
  // The second zoom would have led from medium to large.
  expect(store.get().deviceScaleCategory).toBe(DeviceScaleCategory.medium)
})

test('the grid follows the zoom of a larger canvas, too', async () => {
  chart.sync(devices(5))
  await chart.createGroup('A组', tiles('1', '2'))
  chart.relayout()
  const layout = places()
  chart.zoomIn()
  chart.init('room-1', canvasOnWall(600), { width: 2400, height: 2400 })
  chart.sync(devices(5))
  chart.zoomOut()
  expect(places()).toEqual(layout)
})

test('a dragged selection stops at the edges of the canvas and keeps its shape', () => {
  chart.sync(devices(3))
  const [first, second] = tiles('1', '2')
  const move = (x: number, y: number) =>
    chart
      .updateSelectItemsPosition(items(), [first, second], first, { x, y })
      .activeItems.map(({ position }) => [position.x, position.y])
  // Both tiles span 136 + 8 + 136 = 280, so the block stops at 1520 and the second tile keeps its
  // distance of 144. Upwards it stops at the origin's 16.
  expect(move(5000, -100)).toEqual([
    [1800 - 280, 16],
    [1800 - 136, 16],
  ])
})

test('a broadcast for some groups follows the tiles that change theirs', async () => {
  const changes: string[] = []
  chart.sync(devices(4))
  await chart.createGroup('A组', tiles('1'))
  const groupUids = ['un_group']
  followBroadcast(chart.emitter, {
    broadcastGroupUids: () => groupUids,
    quickActivity: async (action, members) => void changes.push(`${action} ${members.map(({ clientId }) => clientId)}`),
    showMessage() {},
  })
  await chart.putGroupChildren(items(), tiles('1')[0], tiles('2', '3'))
  await chart.removeGroupChildren(items(), group('A组'), tiles('1'))
  // The broadcast covers only tiles without a group, so entering A组 is an exit and leaving it a
  // join. Neither result was put on the chart; the calls alone are enough.
  expect(changes).toEqual(['exit 3,2', 'join 1'])
})

test('the discussion gets the groups of the last change, also from a page that was busy', async () => {
  // Must come before `followDiscussion`, so that its timers are the simulated ones too.
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const told: (string | undefined)[][] = []
  followDiscussion(chart.emitter, items, () => ({
    updateGroups: (groups) => told.push(groups.map(({ name }) => name)),
    notifyStudentUpdateGroupInfo() {},
  }))
  chart.sync(devices(2))
  await chart.createGroup('A组', tiles('1', '2'))
  // No timer has run meanwhile.
  vi.setSystemTime(Date.now() + 1100)
  // By the clock this change comes 1100 ms after the last one, although no timer has fired in
  // between.
  await chart.updateGroupName('B组', group('A组'))
  vi.runAllTimers()
  // Only the last update counts here; how many came before it is left open.
  expect(told.at(-1)).toEqual(['B组'])
})
