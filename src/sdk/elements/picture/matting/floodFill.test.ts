import { expect, test } from 'vitest'
import { floodFill } from './floodFill'

/** An opaque grey pixel for each digit, 10 apart; a dot is a pixel that was taken away. */
function pixels(...rows: string[]) {
  const grey = (digit: string) => (digit === '.' ? [0, 0, 0, 0] : [10 * Number(digit), 0, 0, 255])
  const data = new Uint8ClampedArray([...rows.join('')].flatMap(grey))
  return { data, width: rows[0].length, height: rows.length }
}

for (const [what, rows, seed, expected] of [
  ['goes around corners, but not across them', ['199', '119', '991'], 0, [0, 3, 4]],
  ['compares every pixel with the first one', ['12345'], 0, [0, 1, 2, 3]],
  ['ends at the edges of the image', ['19', '91', '19'], 3, [3]],
  ['leaves black where the image is transparent', ['.0', '..'], 0, [0, 2, 3]],
] as const)
  test(`a fill ${what}`, () => {
    expect([...floodFill(pixels(...rows), seed, 30)].sort((a, b) => a - b)).toEqual(expected)
  })
