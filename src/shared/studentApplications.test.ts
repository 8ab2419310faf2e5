import { expect, test } from 'vitest'
import { parseApplications } from './studentApplications'

test('a student device can offer all its applications, but none of another machine', () => {
  const own = [
    'C:\\Program Files\\notes.exe',
    '"C:\\Program Files\\notes.exe" /new',
    '%windir%\\system32\\calc.exe',
    'notepad.exe',
    '/usr/bin/paint',
    'gedit',
    'Calculator_8wekyb3d8bbwe!App',
    'shell:AppsFolder\\Calculator_8wekyb3d8bbwe!App',
  ]
  const foreign = [
    '\\\\evil\\share\\calc.exe',
    '"\\\\evil\\share\\calc.exe"',
    '\\??\\UNC\\evil\\share\\calc.exe',
    'C:\\Windows\\explorer.exe \\\\evil\\share',
    '//evil/calc',
    'https://evil.example/calc.exe',
    7,
  ]
  const list = (paths: unknown[]) => paths.map((path) => ({ path, name: '计算器' }))
  expect(parseApplications([null, ...list(foreign), ...list(own)])).toEqual(list(own))
  expect(parseApplications({})).toEqual([])
})
