import { fabric } from 'fabric'
import { expect, test } from 'vitest'

// The drawing library must come without its native canvas, which can't be installed everywhere.
test('drawing records can be made where there is no canvas', () => {
  expect(new fabric.Rect({ left: 3, width: 10 }).toObject()).toMatchObject({ type: 'rect', left: 3, width: 10 })
})
