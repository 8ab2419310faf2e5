import { expect, test } from 'vitest'
import { ahexFormat, convertToRgba, getGrayLevel, normalizeColor } from './colors'
import { formatTime } from './formatTime'
import { getExtensionByPath } from './addresses'
import { getIntersect } from './getIntersect'

for (const [color, expected] of [
  ['red', 'red'],
  ['#f00', 'rgb(255, 0, 0)'],
  ['#ff0000', 'rgb(255, 0, 0)'],
  ['#ff000080', 'rgba(255, 0, 0, 0.50)'],
  ['#ff000000', 'rgba(255, 0, 0, 0)'],
  ['#0000ffff', 'rgba(0, 0, 255, 1)'],
] as const)
  test(`${color} is written ${expected}`, () => expect(ahexFormat(color)).toBe(expected))

test('colours are taken apart whatever their form', () => {
  expect(normalizeColor('rgba(10, 20, 30, 0.5)')).toEqual({ r: 10, g: 20, b: 30, a: 0.5 })
  expect(normalizeColor('#0a141e')).toEqual({ r: 10, g: 20, b: 30, a: 1 })
  expect(normalizeColor('transparent')).toEqual({ r: 255, g: 255, b: 255, a: 1 })
  expect(['#000000', 'rgb(0, 0, 0)', '#ffffff', 'transparent'].map(getGrayLevel)).toEqual([0, 0, 1, 1])
  expect(convertToRgba('rgb(1,2,3)', 0.5)).toBe('rgba(1, 2, 3, 0.5)')
})

test('dates follow their pattern', () => {
  const date = new Date(2024, 2, 5, 9, 7, 3)
  expect(formatTime(date, 'MM/dd/yyyy HH:mm:ss')).toBe('03/05/2024 09:07:03')
  expect(formatTime(date, 'yy-M-d')).toBe('24-3-5')
})

test('what several elements have in common', () => {
  const records = [
    { x: 1, font: { size: 2 }, only: 1 },
    { x: 2, font: { size: 2 } },
  ]
  expect(getIntersect<object>(records)).toEqual({ x: undefined, font: { size: 2 } })
  expect(getIntersect<object>(records, false)).toEqual({ x: 1, font: { size: 2 } })
  expect(() => getIntersect([])).toThrow('invalid src arr length')
})

test('the extension is all after the last dot', () => {
  expect(['a.b.mp4', 'noextension'].map(getExtensionByPath)).toEqual(['.mp4', ''])
})
