/*
 * Checks eraser sizes from tables: first the limits and the shape that fitEraserSize keeps, then
 * the path from a touch through the palm test to the eraser's size.
 */
import { expect, test } from 'vitest'
import { fitEraserSize } from './eraserSize'
import { PaintEraserGesture } from './PaintEraserGesture'

// With equal or larger height the height decides: 10 is raised to 57, and 130 is cut to 100. In
// the last row the width decides and is cut to 100, which makes the height 150.
for (const [width, height, fitted] of [
  [10, 10, [38, 57]],
  [30, 80, [53.33, 80]],
  [120, 130, [66.67, 100]],
  [200, 100, [100, 150]],
] as const)
  test(`an eraser of ${width} x ${height} becomes half as high again as wide`, () => {
    const size = fitEraserSize({ width, height })
    expect([size.width, size.height].map((side) => Math.round(side * 100) / 100)).toEqual(fitted)
  })

const screen = { devicePixelRatio: 1, width: 1920, height: 1080 }
/**
 * Twice the screen each way, so touches are halved: 500 x 320 covers 250 x 160 pixels.
 */
const board = () => ({ boardWidth: 3840, boardHeight: 2160 })

for (const [what, config, touch, eraser] of [
  ['a strong touch', undefined, [300, 300, 0.9], [56, 84]],
  ['a light touch', undefined, [300, 300, 0.3], undefined],
  ['a palm on a board of known size', board, [500, 320, 0.5], [166.67, 250]],
  ['a finger on a board of known size', board, [449, 400, 0.9], undefined],
] as const)
  test(`${what} is ${eraser ? 'an eraser' : 'no eraser'}`, () => {
    const gesture = new PaintEraserGesture(config, screen)
    const [width, height, pressure] = touch
    const isEraser = gesture.OnIsEraserGestureByInputArgs({ width, height, pressure })
    expect(isEraser).toBe(Boolean(eraser))
    if (!eraser) return
    const size = gesture.generateEraseStyle({ width, height, pressure })
    expect([size.width, size.height].map((side) => Math.round(side * 100) / 100)).toEqual(eraser)
  })
