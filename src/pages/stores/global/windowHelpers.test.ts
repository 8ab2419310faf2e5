import { expect, test } from 'vitest'
import { isVersionAtLeast, maskPhone } from './windowHelpers'

for (const [required, actual, expected] of [
  ['1.0.13.xxx', '1.0.14.2', true],
  ['1.0.13.xxx', '1.0.13.0', true],
  ['1.0.13.xxx', '1.1.2.9', true],
  ['1.1.2.xxx', '1.0.13.9', false],
  ['1.0.13.xxx', '', false],
] as const) {
  test(`version ${actual || 'unknown'} is ${expected ? '' : 'not '}enough for ${required}`, () =>
    expect(isVersionAtLeast(required, actual)).toBe(expected))
}

test('a phone number shows its first three and last four digits', () => {
  expect(maskPhone('13800001234')).toBe('138****1234')
  expect(maskPhone(undefined)).toBeUndefined()
})
