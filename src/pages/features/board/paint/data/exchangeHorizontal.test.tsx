/*
 * Pins down that cuts go by each command's first point: between (20, 0) and (60, 40) the line x =
 * 50 is met at 40 * 30 / 40 = 30.
 */
import { expect, test } from 'vitest'
import { splitAtMidline } from './exchangeHorizontal'

test('a stroke that crosses the midline twice becomes three', () => {
  const pieces = splitAtMidline(
    [
      ['M', 0, 0],
      ['Q', 20, 0, 30, 0],
      ['Q', 60, 40, 70, 40],
      ['L', 40, 60],
    ],
    50,
  )
  expect(pieces).toEqual([
    [
      ['M', 0, 0],
      ['Q', 20, 0, 30, 0],
      ['L', 50, 30],
    ],
    [
      ['M', 50, 30],
      ['Q', 60, 40, 70, 40],
      ['L', 50, 50],
    ],
    [
      ['M', 50, 50],
      ['L', 40, 60],
    ],
  ])
})
