import { expect, test } from 'vitest'
import { parseApplications } from './studentApplications'

test('a student device can offer only applications that lie on the devices themselves', () => {
  const offered: [path: unknown, isWinApp?: boolean][] = [
    ['C:\\Program Files\\notes.exe'],
    ['/usr/bin/paint'],
    ['Calculator_8wekyb3d8bbwe!App', true],
    ['\\\\evil\\share\\calc.exe'],
    ['\\\\evil\\share\\calc.exe', true],
    ['//evil/calc'],
    ['https://evil.example/calc.exe', true],
    ['..\\calc.exe'],
    ['calc.exe'],
    [7],
  ]
  const list = offered.map(([path, isWinApp]) => ({ path, isWinApp, name: '计算器' }))
  expect(parseApplications([null, ...list])).toEqual(list.slice(0, 3))
  expect(parseApplications({})).toEqual([])
})
