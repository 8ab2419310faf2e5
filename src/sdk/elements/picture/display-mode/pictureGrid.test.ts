import { expect, test } from 'vitest'
import { fitScale, layOutPictures, pictureGrid } from './pictureGrid'

for (const [count, rows, columns] of [
  [1, 1, 1],
  [2, 1, 2],
  [3, 2, 2],
  [4, 2, 2],
  [5, 2, 3],
  [9, 3, 3],
  [10, 4, 3],
])
  test(`a grid of ${count}: ${rows} x ${columns}`, () => expect(pictureGrid(count)).toEqual({ rows, columns }))

test('a slide that lies on its side fits by its other edges', () => {
  const [slide, box] = [
    { width: 400, height: 200 },
    { width: 800, height: 800 },
  ]
  expect([0, -90, -360].map((rotation) => fitScale(slide, box, rotation))).toEqual([2, 2, 2])
  expect([0, -90].map((rotation) => fitScale(slide, { width: 800, height: 200 }, rotation))).toEqual([1, 0.5])
})

test('pictures lie in the middle of their cells', () => {
  const [wide, high] = [
    { width: 1280, height: 360 },
    { width: 100, height: 200 },
  ]
  expect(layOutPictures([wide, undefined, high], { width: 1280, height: 720 })).toEqual([
    { x: 0, y: 90, width: 640, height: 180 },
    undefined,
    { x: 230, y: 360, width: 180, height: 360 },
  ])
})
