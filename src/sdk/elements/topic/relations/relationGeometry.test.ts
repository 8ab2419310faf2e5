/*
 * Checks the geometry of relation lines against numbers worked out by hand: the first arc, the
 * crossing with a box, the label's place and the arrowhead.
 */
import { expect, test } from 'vitest'
import { arrowheadPoints, bezierMidpoint, initialRelationCurve, pathRectIntersection } from './relationGeometry'

const box = { x: 0, y: 0, width: 100, height: 50 }

test('a new line leaves its node where the arc crosses the border', () => {
  const curve = initialRelationCurve(box, { x: 400, y: 25 })
  // The centre (50, 25) is 350 from the end, so each arm is 116.67 long. Turned by 30 degrees it
  // reaches 101.04 across and 58.33 up, which puts the first control point at (151.04, -33.33).
  const expected = [
    [100, 2.08],
    [151.04, -33.33],
    [298.96, -33.33],
    [400, 25],
  ]
  curve.forEach(({ x, y }, index) => {
    expect(x).toBeCloseTo(expected[index][0], 1)
    expect(y).toBeCloseTo(expected[index][1], 1)
  })
})

test('the first crossing counts, and the centre where there is none', () => {
  expect(pathRectIntersection('M -50 25 L 150 25', box)).toEqual({ x: 0, y: 25 })
  expect(pathRectIntersection('M 150 25 L -50 25', box)).toEqual({ x: 100, y: 25 })
  expect(pathRectIntersection('M 50 25 L 60 30', box)).toEqual({ x: 50, y: 25 })
})

test('the label lies in the middle of the curve, the arrow points along its end', () => {
  const arc = [
    { x: 0, y: 0 },
    { x: 0, y: 100 },
    { x: 100, y: 100 },
    { x: 100, y: 0 },
  ]
  expect(bezierMidpoint(arc)).toEqual({ x: 50, y: 75 })
  const line = [0, 30, 60, 100].map((x) => ({ x, y: 0 }))
  // Rounded, because a side of 12 at 30 degrees reaches back 10.39.
  const corners = arrowheadPoints(line)
    .split(', ')
    .map((corner) => corner.split(' ').map((place) => Math.round(+place)))
  expect(corners).toEqual([
    [100, 0],
    [90, 6],
    [90, -6],
  ])
})
