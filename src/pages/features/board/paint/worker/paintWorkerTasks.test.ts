import { expect, test } from 'vitest'
import type { PaintRecord, PathCommand } from '../data/PaintRecord'
import { sweptOutline } from '../ErasePath'
import type { Matrix } from '../geometry/Point'
import { PaintWorkerTasks } from './PaintWorkerTasks'

const line: PathCommand[] = [
  ['M', 0, 0],
  ['L', 100, 0],
]
const arch: PathCommand[] = [
  ['M', 0, 0],
  ['C', 0, 100, 100, 100, 100, 0],
]
const identity = [1, 0, 0, 1, 0, 0]

/** What is left of a stroke of width 10 after an eraser of 20 x 20 went from place to place. */
function erase(path: PathCommand[], from: [number, number], to: [number, number], matrix: Matrix = identity) {
  const tasks = new PaintWorkerTasks()
  const record = { type: 'path', id: 'a', key: 1, stroke: 'red', strokeWidth: 10, path, matrix } as PaintRecord
  tasks.answer({ paint: { type: 'process_data', operate: 'update', objs: [record] } })
  const [start, end] = [from, to].map(([x, y]) => ({ x, y }))
  const erasePath = [sweptOutline(start, end, { width: 20, height: 20 })]
  const ask = () => tasks.answer({ paint: { type: 'process_move', erasePath } }) as { paint: { productData: any[] } }
  const cuts = ask().paint.productData
  expect(ask().paint.productData).toEqual([])
  const rounded = cuts.flatMap(({ segments }) =>
    segments.map(({ path: [first, ...rest] }: { path: PathCommand[] }) =>
      [...first.slice(1), ...rest.at(-1)!.slice(-2)].map((number) => Math.round(number as number)),
    ),
  )
  return { pieces: rounded, strokeWidth: cuts[0]?.obj.strokeWidth }
}

// Half of the stroke's width stays free on both sides, for the round ends.
for (const [what, result, expected] of [
  [
    'through its middle leaves both ends',
    erase(line, [50, -50], [50, 50]),
    [
      [0, 0, 35, 0],
      [65, 0, 100, 0],
    ],
  ],
  ['over its end leaves the rest', erase(line, [100, 0], [100, 0]), [[0, 0, 85, 0]]],
  ['along all of it leaves nothing', erase(line, [0, 0], [100, 0]), []],
  [
    'through the top of an arch leaves its sides',
    erase(arch, [50, 40], [50, 110]),
    [
      [0, 0, 35, 72],
      [65, 72, 100, 0],
    ],
  ],
] as const)
  test(`an eraser ${what}`, () => expect(result.pieces).toEqual(expected))

test('a scaled stroke is erased where it lies, and its pieces are as wide as it looks', () => {
  const { pieces, strokeWidth } = erase(line, [100, 150], [100, 250], [2, 0, 0, 2, 0, 200])
  expect(pieces).toEqual([
    [0, 200, 80, 200],
    [120, 200, 200, 200],
  ])
  expect(strokeWidth).toBe(20)
})

test('a stroke beside the eraser stays', () => expect(erase(line, [50, 20], [50, 50]).strokeWidth).toBeUndefined())
