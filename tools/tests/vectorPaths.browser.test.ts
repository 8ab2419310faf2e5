import paper from 'paper'
import { PaperOffset } from 'paperjs-offset'
import { expect, test } from 'vitest'

test('a path can be widened in a page', () => {
  paper.setup([1, 1])
  const wider = PaperOffset.offset(new paper.Path.Rectangle([0, 0], [10, 10]), 5, { join: 'miter' })
  expect(wider.bounds.width).toBeCloseTo(20)
})
