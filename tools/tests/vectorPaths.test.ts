import paper from 'paper'
import { PaperOffset } from 'paperjs-offset'
import { expect, test } from 'vitest'

// With two copies of paper in the process every offset throws.
test('a path can be widened without a canvas', () => {
  paper.setup([1, 1])
  const wider = PaperOffset.offset(new paper.Path.Rectangle([0, 0], [10, 10]), 5, { join: 'miter' })
  expect(wider.bounds.width).toBeCloseTo(20)
  // Later tests in this thread draw in the same project.
  paper.project.clear()
})
