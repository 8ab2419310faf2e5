/*
 * Checks the geometry helpers on boxes and paths small enough to work out by hand, and the
 * eraser's nib path by the area it covers. Results of rotation are compared with closeTo, since
 * sines and cosines leave rounding errors.
 */
import { expect, test } from 'vitest'
import paper from './paper'
import {
  absolutePointToRelative,
  getPositionAfterRotate,
  getStrokeOutlinePath,
  relativePointToAbsolute,
} from './paperGeometry'
import { RectNibPathBuilder } from './RectNibPathBuilder'

test('a point in a turned box is found again', () => {
  const box = { x: 30, y: 40, width: 200, height: 100 }
  const { x, y } = absolutePointToRelative(relativePointToAbsolute({ x: 0.2, y: 0.9 }, box, 33), box, 33)
  expect([x, y]).toEqual([expect.closeTo(0.2), expect.closeTo(0.9)])
})

test('a box turned about its top left corner keeps that corner where it is drawn', () => {
  const box = { x: 0, y: 0, width: 100, height: 100 }
  // The centre (50, 50) turned by 90 degrees about (0, 0) lands on (-50, 50), a shift of (-100,
  // 0), which the corner takes over.
  const { x, y } = getPositionAfterRotate(box, 90, { scaleX: 0, scaleY: 0 })
  expect([x, y]).toEqual([expect.closeTo(-100), expect.closeTo(0)])
})

test('the outline of a stroked path takes in half of the stroke, and leaves nothing behind', () => {
  const path = new paper.Path('M0 0 L100 0 L100 50 L0 50 Z')
  path.strokeWidth = 0
  expect(getStrokeOutlinePath(path)).toBe(path)
  path.strokeWidth = 10
  expect(getStrokeOutlinePath(path).bounds.toString()).toBe('{ x: -5, y: -5, width: 110, height: 60 }')
  expect(paper.project.activeLayer?.children.length ?? 0).toBe(0)
})

/** Area under the non-zero rule, as masks are filled. */
function sweptArea(points: { x: number; y: number }[], degrees = 0) {
  const nib = new RectNibPathBuilder()
  nib.setRect(38, 57)
  const path = new paper.CompoundPath(nib.getPath(points, degrees).join(' '))
  path.fillRule = 'nonzero'
  // Uniting the path with itself resolves overlapping pieces, so ground covered twice counts once.
  return Math.abs((path.unite(path) as paper.CompoundPath).area)
}

// The nib is 38 by 57. Moved by (100, 50), it covers itself plus 100 * 57 plus 50 * 38, or 2166 +
// 5700 + 1900 = 9766.
for (const [movement, end, area] of [
  ['no movement', { x: 0, y: 0 }, 38 * 57],
  ['a movement to the right', { x: 100, y: 0 }, 138 * 57],
  ['a movement down', { x: 0, y: 100 }, 38 * 157],
  ['a slanting movement', { x: 100, y: 50 }, 38 * 57 + 100 * 57 + 50 * 38],
] as const)
  test(`the eraser clears all that it sweeps: ${movement}`, () =>
    expect(sweptArea([{ x: 0, y: 0 }, end])).toBeCloseTo(area, 3))
