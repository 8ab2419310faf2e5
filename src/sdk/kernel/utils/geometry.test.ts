/*
 * Checks the geometry helpers with numbers that can be worked out by hand: turned boxes, points
 * turned there and back, bearings, common bounds and the order of ids. Most results of a rotation
 * are compared with a tolerance, since sines and cosines miss whole numbers by tiny fractions.
 */
import { expect, test } from 'vitest'
import { changeArrayOrder } from './changeArrayOrder'
import { getElementRectAfterRotate, getElementsBoundingClientRect } from './rectangles'
import {
  calRotationDegree,
  originCoor2RotatedCoor,
  positiveNormalizeRotateAngle,
  rotatedCoor2OriginCoor,
  rotatePoint,
} from './rotation'

/**
 * Expects the same keys, with each value matching to nine decimal places.
 */
const near = (rect: object) =>
  Object.fromEntries(Object.entries(rect).map(([key, value]) => [key, expect.closeTo(value, 9)]))

test('a box that is turned by a quarter lies across its old middle', () => {
  // The middle is (200, 150). Turned, the box is 100 wide and 200 high, so it starts at 200 - 50 =
  // 150 and 150 - 100 = 50.
  const upright = { x: 100, y: 100, width: 200, height: 100 }
  expect(getElementRectAfterRotate({ ...upright, rotation: 90 })).toEqual(
    near({ x: 150, y: 50, width: 100, height: 200 }),
  )
  // The origin counts from the box's own corner, here (100, 100). The width then points down and
  // the height to the left, so x runs from 0 to 100.
  expect(getElementRectAfterRotate({ ...upright, rotation: 90, rotateOrigin: { x: 0, y: 0 } })).toEqual(
    near({ x: 0, y: 100, width: 100, height: 200 }),
  )
})

test('points turn clockwise on the screen, and back', () => {
  expect(rotatePoint({ x: 10, y: 0 }, 90)).toEqual(near({ x: 0, y: 10 }))
  expect(rotatePoint({ x: 0, y: 10 }, 90, { x: 0, y: 0 }, 'counterclockwise')).toEqual(near({ x: 10, y: 0 }))
  const corner = originCoor2RotatedCoor(30, 40, 200, 100, 1)
  expect(rotatedCoor2OriginCoor(corner.x, corner.y, 200, 100, 1)).toEqual(near({ x: 30, y: 40 }))
})

for (const [where, point, degrees] of [
  ['above', { x: 5, y: 0 }, 0],
  ['to the right', { x: 10, y: 5 }, 90],
  ['below', { x: 5, y: 10 }, 180],
  ['to the left', { x: 0, y: 5 }, 270],
] as const)
  test(`the bearing of a point ${where} is ${degrees}`, () =>
    expect(calRotationDegree(point, { x: 5, y: 5 })).toBeCloseTo(degrees))

test('angles become positive, a full turn back stays whole', () => {
  // A full turn back gives 360 and not 0.
  expect([-90, -360, 370].map(positiveNormalizeRotateAngle)).toEqual([270, 360, 10])
})

test('one element may keep its unturned box, several never do', () => {
  const element = (fields: Record<string, number>) => ({ data: { get: (key: string) => fields[key] } })
  const turned = element({ x: 0, y: 0, width: 200, height: 100, rotation: 90 })
  expect(getElementsBoundingClientRect([turned], true)).toEqual({ x: 0, y: 0, width: 200, height: 100 })
  // Lies wholly within the turned box, which spans 50 to 150 across and -50 to 150 down, so the
  // common bounds are those of the turned box alone.
  const small = element({ x: 60, y: 10, width: 10, height: 10 })
  expect(getElementsBoundingClientRect([turned, small], true)).toEqual(near({ x: 50, y: -50, width: 100, height: 200 }))
})

// An offset past the end is cut to the length of the list. With "bc" and -1, b takes place 0 and c
// place 1, which leaves the last place to a.
for (const [moving, offset, expected] of [
  ['b', 1, 'acb'],
  ['b', 99, 'acb'],
  ['bc', -1, 'bca'],
  ['ab', Infinity, 'cab'],
  ['x', 1, 'abc'],
] as const)
  test(`moving ${moving} by ${offset} in abc gives ${expected}`, () =>
    expect(changeArrayOrder([...'abc'], [...moving], offset).join('')).toBe(expected))
