/*
 * Checks in a real browser how fonts are found and how quoted names reach the canvas.
 */
import { expect, test } from 'vitest'
import { isFontAvailable } from './isFontAvailable'
import { VirtualLayer } from './VirtualLayer'

for (const [family, expected] of [
  ['ARIAL', true],
  ['Noto Sans CJK SC', true],
  ['No Such Font 7', false],
  [7, false],
] as const) {
  test(`${family} is ${expected ? '' : 'not '}available`, () => expect(isFontAvailable(family)).toBe(expected))
}

test('a font name that needs quotes does not leave the font before it in place', () => {
  const widthIn = (FontFamily: string, FontSize: number) =>
    VirtualLayer.getOrBuildCharEx({ FontFamily, FontSize, FontWeight: 'Normal' }, 'm').Width
  // A canvas ignores a font it can't parse and keeps the last one; twice the size must give twice
  // Arial's width.
  expect(widthIn('Modern No. 20,Arial', 80)).toBeCloseTo(2 * widthIn('Arial', 40))
})
