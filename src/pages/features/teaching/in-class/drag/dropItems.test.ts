/*
 * Runs drops on a chart of eight tiles, two in one group and one in another, built anew for each
 * test. The helper turns the wanted place into an offset and stores what `dropItems` returns, so
 * each step of a test starts from the seating the last one left.
 */
import { beforeEach, expect, test } from 'vitest'
import type { DeviceItem, DeviceItemManager, Point, TeachingDevice } from '@pages/classroom'
import { findItemByUid, getSelectedItems } from '@pages/features/teaching/seating/seatingLayoutMath'
import { openTestChart } from '../../seating/testing/openTestChart'
import { dropItems } from './dropItems'

let chart: DeviceItemManager
beforeEach(async () => {
  chart = openTestChart(1200).chart
  chart.sync(Array.from({ length: 8 }, (_, index) => ({ clientId: `${index + 1}` }) as TeachingDevice))
  await chart.createGroup('A组', getSelectedItems(chart.getAllDeviceItems(), ['1', '2']))
  await chart.createGroup('B组', getSelectedItems(chart.getAllDeviceItems(), ['3']))
})

const find = (uid: string) => findItemByUid(chart.getAllDeviceItems(), uid)!
const group = (name: string) => chart.getAllDeviceItems().find((item) => item.name === name)
const tilesOf = (name: string) => group(name)?.children?.map(({ uid }) => uid)

/** Drops the tiles so that the first lies at the place, with the pointer over the target. */
async function drop(uids: string[], place: Point, target?: DeviceItem) {
  const [grabbed, ...others] = uids.map(find)
  // The offset is taken from the first tile, and the others are dragged along by the same amount.
  const offset = { x: place.x - grabbed.position.x, y: place.y - grabbed.position.y }
  chart.setDeviceItems(
    await dropItems(chart, { dragged: [grabbed, ...others], grabbed, target: target ?? null, offset }),
  )
}

test('tiles go in beside the one they are dropped on', async () => {
  // Looks the tile up at the time of the call, as an earlier drop may have shifted it.
  const beside = (uid: string, x: number) => ({ ...find(uid).position, x: find(uid).position.x + x })
  await drop(['4'], beside('2', 10), find('2'))
  expect(tilesOf('A组')).toEqual(['1', '4', '2'])
  await drop(['4'], beside('1', 10), find('1'))
  expect(tilesOf('A组')).toEqual(['4', '1', '2'])
  // Ten pixels right of the target's left edge still counts as its left side, a hundred as its
  // right. Tile 3 was alone in its group, so that group disappears.
  await drop(['3'], beside('1', 100), find('1'))
  expect([tilesOf('A组'), group('B组')]).toEqual([['4', '1', '3', '2'], undefined])
})

test('tiles leave their group for free ground only', async () => {
  const { position } = group('B组')!
  // There is no tile under the pointer, but the dropped one overlaps a group, which isn't free
  // ground.
  await drop(['1'], position)
  expect(tilesOf('A组')).toEqual(['1', '2'])
  await drop(['1'], { x: 600, y: 700 })
  expect([tilesOf('A组'), find('1').parentUid, find('1').position]).toEqual([['2'], null, { x: 600, y: 700 }])
})

test('tiles dropped on one of their own stay where they are', async () => {
  await drop(['1', '2'], { x: 60, y: 60 }, find('2'))
  expect(tilesOf('A组')).toEqual(['1', '2'])
})

test('a selection that is wider than the wall moves whole, without a tile on another', async () => {
  const places = { 4: { x: 20, y: 500 }, 5: { x: 6000, y: 500 }, 6: { x: 6200, y: 500 } } as Record<string, Point>
  chart.setDeviceItems(
    chart.getAllDeviceItems().map((item) => ({ ...item, position: places[item.uid] ?? item.position })),
  )
  // The offset asked for is (280, 200). The selection has no room to go sideways, so only the 200
  // downwards is carried out and the gaps between the tiles stay.
  await drop(['4', '5', '6'], { x: 300, y: 700 })
  expect(['4', '5', '6'].map((uid) => find(uid).position)).toEqual([
    { x: 20, y: 700 },
    { x: 6000, y: 700 },
    { x: 6200, y: 700 },
  ])
})

test('a group moves with its tiles, clear of the others', async () => {
  const moved = group('A组')!
  await drop([moved.uid], group('B组')!.position, find('3'))
  const [a, b] = [group('A组')!, group('B组')!]
  expect(b.position).toEqual({ x: 336, y: 16 })
  // The dropped group has to give way, below the other or to its left; the one that stood there
  // keeps its place.
  expect([a.position.y > b.position.y + b.size.height || a.position.x + a.size.width < b.position.x]).toEqual([true])
  expect(a.children![0].position).toEqual({ x: a.position.x + 8, y: a.position.y + 36 })
})

test('what the teacher declines rejects', async () => {
  // The rejection comes before `setDeviceItems` is reached, so the chart is unchanged.
  chart.emitter.on('removeGroupChildren', () => ({ canceled: true }))
  await expect(drop(['1'], { x: 600, y: 700 })).rejects.toThrow()
  expect(tilesOf('A组')).toEqual(['1', '2'])
})
