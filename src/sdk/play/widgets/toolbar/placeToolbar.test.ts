import { expect, test } from 'vitest'
import { placePicker, placeToolbar } from './placeToolbar'

const stage = { width: 1000, height: 600 }

for (const [where, box, expected] of [
  ['centred below its elements', { x: 400, y: 100 }, { x: 340, y: 212 }],
  ['at the left edge', { x: 10, y: 100 }, { x: 0, y: 212 }],
  ['at the right edge', { x: 950, y: 100 }, { x: 780, y: 212 }],
  ['above elements at the lower edge', { x: 400, y: 450 }, { x: 340, y: 383 }],
  ['on elements as high as the stage', { x: 400, y: 20, height: 570 }, { x: 340, y: 0 }],
] as const)
  test(`the toolbar stands ${where}`, () => {
    expect(placeToolbar({ width: 100, height: 100, ...box }, 220, stage)).toEqual(expected)
  })

test('the colours open above the toolbar where there is no room below', () => {
  expect([placePicker(400, 55, 600), placePicker(450, 55, 600)]).toEqual([67, -122])
})
