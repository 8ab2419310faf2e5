import { expect, test } from 'vitest'
import { inputPatterns } from './inputPatterns'

test.each([
  [
    'ipV4',
    ['0.0.0.0', '255.255.255.255', '192.168.1.10'],
    ['192.168.1.256', '01.2.3.4', '1.2.3', '1.2.3.4.5', ' 1.2.3.4'],
  ],
  ['deviceName', ['教室-01', 'PC'], ['', '教室 01', 'pc_1']],
  ['webSiteUrl', ['www.school.com', 'www.school.com.cn'], ['school.com', 'http://www.school.com', 'www.school.com/a']],
] as const)('%s tells good texts from bad ones', (name, good, bad) => {
  for (const text of good) expect(inputPatterns[name].test(text), text).toBe(true)
  for (const text of bad) expect(inputPatterns[name].test(text), text).toBe(false)
})
