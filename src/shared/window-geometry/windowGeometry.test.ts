import { expect, test } from 'vitest'
import {
  encodeRecord,
  getBoxStyle,
  makeEven,
  objToParams,
  paramsToObj,
  parseObjectFromParams,
  placeInArea,
} from './index'

for (const [where, position, expected] of [
  ['centred', { horizontal: 'center', vertical: 'center' }, { x: 760, y: 370 }],
  ['centred and shifted', { horizontal: 'center', left: 10, right: 4, top: 32 }, { x: 766, y: 32 }],
  ['in the far corner', { right: 0, bottom: 0 }, { x: 1520, y: 740 }],
  ['at the near corner without a position', undefined, { x: 0, y: 0 }],
] as const)
  test(`a window is placed on the screen: ${where}`, () => {
    const screen = { x: 0, y: 0, width: 1920, height: 1040 }
    expect(placeInArea({ width: 400, height: 300 }, screen, position)).toEqual(expected)
    const secondScreen = { ...screen, x: 1920, y: 100 }
    expect(placeInArea({ width: 400, height: 300 }, secondScreen, position)).toEqual({
      x: expected.x + 1920,
      y: expected.y + 100,
    })
  })

test('the native window leaves room for the frame that its page draws', () => {
  const rect = { x: 100, y: 50, width: 548, height: 572 }
  expect(getBoxStyle(rect, true, true)).toMatchObject({ left: 99, top: 49, width: 550, height: 574, paddingLeft: 0 })
  expect(getBoxStyle(rect, true, false)).toMatchObject({ left: 80, top: 30, width: 588, height: 612, paddingLeft: 20 })
  expect(getBoxStyle(rect, false, true)).toEqual({ left: 100, top: 50, width: 548, height: 572 })
})

test('features travel as text, records among them', () => {
  const features = objToParams({ width: 1, frame: false, parentCKey: undefined, position: encodeRecord({ left: 1 }) })
  expect(features).toBe('width=1,frame=false,position=%7B%22left%22%3A1%7D')
  expect(parseObjectFromParams(paramsToObj(features).position)).toEqual({ left: 1 })
  for (const unreadable of [undefined, 'null', '%7B', '%']) expect(parseObjectFromParams(unreadable)).toBeUndefined()
})

test('odd lengths become even', () => expect([7, 8].map(makeEven)).toEqual([8, 8]))
