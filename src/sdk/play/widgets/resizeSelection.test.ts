import { expect, test } from 'vitest'
import { HandlePosition } from '../../kernel/ids/IWidgetService'
import { resizeSelection } from './resizeSelection'

const { TOP_LEFT, TOP_RIGHT, BOTTOM_LEFT, BOTTOM_RIGHT } = HandlePosition
const box = (x: number, y: number, width: number, height: number) => ({ x, y, width, height })
const wide = box(100, 100, 200, 100)

for (const [what, from, handle, x, y, expected] of [
  ['the top left corner', wide, TOP_LEFT, 50, 80, box(50, 75, 250, 125)],
  ['the top right corner', wide, TOP_RIGHT, 500, 0, box(100, 0, 400, 200)],
  ['the bottom left corner', wide, BOTTOM_LEFT, 200, 0, box(200, 100, 100, 50)],
  ['a corner past the opposite one', wide, BOTTOM_RIGHT, 0, 0, box(100, 100, 0.02, 0.01)],
  ['a very narrow box, by its height', box(0, 0, 1, 200), BOTTOM_RIGHT, 90, 400, box(0, 0, 2, 400)],
  ['a flat line', box(0, 50, 100, 0), BOTTOM_RIGHT, 300, 90, box(0, 50, 300, 0)],
  ['a point', box(5, 5, 0, 0), BOTTOM_RIGHT, 90, 90, box(5, 5, 0, 0)],
] as const)
  test(`a box keeps its form when it is resized by ${what}`, () =>
    expect(resizeSelection([], from, handle, { x, y }).range).toEqual(expected))

test('elements keep their places in the box', () => {
  const { elements } = resizeSelection([{ id: 'a', ...box(150, 150, 50, 50) }], wide, TOP_LEFT, { x: 50, y: 80 })
  expect(elements).toEqual([{ id: 'a', ...box(112.5, 137.5, 62.5, 62.5) }])
})
