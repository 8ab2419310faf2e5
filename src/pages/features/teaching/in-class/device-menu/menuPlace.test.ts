/*
 * Checks menu placement against a window of 1250 by 720 and the offset of a submenu.
 */
import { expect, test } from 'vitest'
import { menuPlace, submenuTop } from './menuPlace'

const window = { width: 1250, height: 720 }

test('a menu opens at the pointer and moves back into the window', () => {
  expect(menuPlace({ x: 100, y: 100 }, 12, 0, window)).toEqual({ left: 100, top: 100 })
  // Twelve entries are 12 * 32 + 10 = 394 high, so top stops at 720 - 394 = 326.
  expect(menuPlace({ x: 1240, y: 700 }, 12, 0, window)).toEqual({ left: 1114, top: 326 })
  expect(menuPlace({ x: 1000, y: 100 }, 12, 3, window)).toEqual({ left: 978, top: 100 })
})

test('the last entry of a submenu is level with its parent', () => {
  expect([submenuTop(9, 3), submenuTop(1, 5)]).toEqual([224, 0])
})
