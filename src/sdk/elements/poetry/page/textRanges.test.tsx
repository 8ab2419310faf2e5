import { expect, test } from 'vitest'
import type { TextChange } from '../../../text-layer/BusinessTextEditor'
import { followTextChanges } from './textRanges'

const letterAt = (offset: number) =>
  ({
    Offset: offset,
    RemovedLength: 0,
    RemovedChars: [],
    InsertedLength: 1,
    InsertedChars: { Count: 1 },
  }) as never as TextChange

for (const [where, offset, expected] of [
  // 床前明月光, of which 前明 is explained, too.
  [
    'before the last word of the outer range',
    4,
    [
      [0, 6],
      [1, 2],
    ],
  ],
  [
    'right behind the inner range',
    3,
    [
      [0, 6],
      [1, 3],
    ],
  ],
  [
    'behind both',
    5,
    [
      [0, 6],
      [1, 2],
    ],
  ],
] as const)
  test(`a range inside another one stays on its words when a letter is typed ${where}`, () => {
    const ranges = [
      { startOffset: 0, length: 5 },
      { startOffset: 1, length: 2 },
    ]
    const moved = followTextChanges(ranges, [letterAt(offset)])
    expect(moved.map(({ startOffset, length }) => [startOffset, length])).toEqual(expected)
  })
