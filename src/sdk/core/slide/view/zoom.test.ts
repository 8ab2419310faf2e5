/*
 * Checks runs of zoom steps, each result going into the next call. At a step of 0.03, 1.15 grows
 * by 2 * 0.03 to 1.21 and rests at 1.2, while 3.98 would reach 4.1 and stops at 4.
 */
import { expect, test } from 'vitest'
import { nextZoom } from './zoom'

for (const [name, start, direction, step, expected] of [
  ['in from 1', 1, 'in', 0.03, [1.03, 1.09, 1.15, 1.2, 1.26, 1.3, 1.36, 1.4]],
  ['out from 1', 1, 'out', 0.03, [0.97, 0.94, 0.9, 0.87, 0.84, 0.8]],
  ['in from 1 with fingers', 1, 'in', 0.06, [1.06, 1.18, 1.3, 1.4, 1.5]],
  ['up to the largest zoom', 3.98, 'in', 0.03, [4, 4]],
  ['down to the smallest', 0.26, 'out', 0.03, [0.25, 0.25]],
] as const)
  test(`one step after another ${name}`, () => {
    let zoom: number = start
    const steps = expected.map(() => (zoom = nextZoom(zoom, direction, step)))
    steps.forEach((value, index) => expect(value).toBeCloseTo(expected[index], 6))
  })
