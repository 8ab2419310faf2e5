/*
 * Runs `updateSegment` over a table of edits, where each row gives the masks, the removed stretch,
 * the number of characters typed in its place and the masks expected afterwards.
 */
import { expect, test } from 'vitest'
import { UpdateDataSegment } from './UpdateDataSegment'

type Pair = [start: number, length: number]
const segments = (pairs: Pair[]) => pairs.map(([startOffset, length]) => ({ startOffset, length }))

/**
 * In the last row, removing 4 to 10 leaves [5, 3] empty at 4 and moves [10, 2] to 4. Neither is
 * placed as `Include`, so no mask takes in the typed character and both move on to 5.
 */
const cases: [masks: Pair[], removed: Pair, inserted: number, expected: Pair[]][] = [
  [[[5, 3]], [6, 0], 1, [[5, 4]]],
  [[[5, 3]], [8, 0], 1, [[5, 4]]],
  [[[5, 3]], [5, 0], 1, [[6, 3]]],
  [[[5, 3]], [9, 0], 1, [[5, 3]]],
  [[[5, 3]], [1, 2], 0, [[3, 3]]],
  [[[5, 3]], [5, 3], 2, [[5, 2]]],
  [[[5, 3]], [4, 6], 0, [[4, 0]]],
  [[[5, 3]], [7, 3], 2, [[5, 2]]],
  [[[5, 3]], [3, 3], 2, [[5, 2]]],
  [
    [
      [0, 3],
      [3, 3],
    ],
    [3, 0],
    1,
    [
      [0, 4],
      [4, 3],
    ],
  ],
  [
    [
      [0, 3],
      [3, 3],
    ],
    [3, 3],
    2,
    [
      [0, 3],
      [3, 2],
    ],
  ],
  [
    [
      [5, 3],
      [10, 2],
    ],
    [4, 6],
    1,
    [
      [5, 0],
      [5, 2],
    ],
  ],
]

for (const [masks, [startOffset, length], inserted, expected] of cases)
  test(`masks ${masks.join(' ')} after ${length} characters at ${startOffset} gave way to ${inserted}`, () => {
    const changed = UpdateDataSegment.updateSegment(segments(masks), { startOffset, length }, inserted)
    expect(changed).toEqual(segments(expected))
  })
