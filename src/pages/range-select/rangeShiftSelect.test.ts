import { expect, test } from 'vitest'
import { rangeShiftSelect } from './rangeShiftSelect'

for (const [selected, clicked, expected] of [
  ['', '2', '012'],
  ['23', '6', '23456'],
  ['23', '0', '0123'],
  ['2345', '3', '23'],
  ['15', '3', '123'],
  ['47', '2', '234'],
]) {
  test(`with "${selected}" selected, Shift and a click on ${clicked} selects "${expected}"`, () =>
    expect(rangeShiftSelect(clicked, [...'01234567'], [...selected], (item) => item).join('')).toBe(expected))
}
