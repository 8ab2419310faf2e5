/*
 * Checks snapping and guide lines with plain numbers, without a DOM. The drag helper sends a
 * series of transforms through one `DragSnapping` and looks at the last result, as an axis counts
 * as moved only in comparison with an earlier transform. That is why the drags begin with a step
 * at (0, 0).
 */
import { expect, test } from 'vitest'
import type { DeviceItem } from '@pages/classroom'
import { DragSnapping } from './dragSnapping'
import { getLines } from './intervalAnnotation'
import { collectSnapCandidates } from './snapCandidates'

const tile = (uid: string, x: number, y: number): DeviceItem => ({
  type: 'normal',
  uid,
  item: null,
  position: { x, y },
  size: { width: 136, height: 106 },
})
const box = (x: number, y: number) => ({ position: { x, y }, width: 136, height: 106 })
const group = { ...tile('g', 700, 16), type: 'group', size: { width: 292, height: 150 }, children: [] } as DeviceItem

/** Drags the tile at (20, 16) over a wall with one other tile, and gives where it then stands. */
function drag(steps: [x: number, y: number][], scaleX = 1) {
  const snapping = new DragSnapping()
  const items = [tile('1', 20, 16), tile('2', 400, 300), group]
  const places = steps.map(([x, y]) =>
    snapping.snap(
      { x, y },
      {
        box: box(20, 16),
        scrolled: { x: 0, y: 0 },
        scale: { itemScaleX: scaleX, itemScaleY: 1 },
        // The dragged tile is left out, or it would cling to the place it came from.
        candidates: (dragged) => collectSnapCandidates(items, ['1'], dragged),
      },
    ),
  )
  return places.at(-1)
}

// Moved by 270, the top is at 286, 14 short of 300, so it becomes 284; at 267 it is 17 short and
// stays.
test('a tile clings to the edges of others within 16 pixels, but not over a group', () => {
  expect(
    drag([
      [0, 0],
      [100, 270],
    ]),
  ).toEqual({ x: 100, y: 284 })
  expect(
    drag([
      [0, 0],
      [370, 100],
    ]),
  ).toEqual({ x: 380, y: 100 })
  expect(
    drag([
      [0, 0],
      [100, 267],
    ]),
  ).toEqual({ x: 100, y: 267 })
  expect(
    drag([
      [0, 0],
      [750, 10],
    ]),
  ).toEqual({ x: 750, y: 10 })
  // At twice the width, 750 is 375 in the chart, which puts the tile at 395. It clings to 400, so
  // 380 * 2 = 760.
  expect(
    drag(
      [
        [0, 0],
        [750, 100],
      ],
      2,
    ),
  ).toEqual({ x: 760, y: 100 })
})

test('guides run along every aligned edge, with a node at each end of both tiles', () => {
  const lines = getLines(box(600, 300), collectSnapCandidates([tile('2', 400, 300)], [], box(600, 300)))
  expect(lines.map(({ position, width, height }) => [position.x, position.y, width, height])).toEqual([
    [400, 300, 336, 1],
    [400, 406, 336, 1],
  ])
  expect(lines[0].nodes).toEqual([0, 136, 200, 336])
})
