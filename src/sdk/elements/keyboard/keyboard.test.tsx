/*
 * Drives the keyboard as an owner and a user would: showKeyboard renders it, registers a click
 * callback and opens it through the handle, and the tests press buttons found by their face.
 * Updates run inside flushSync so that the page is current before the next lookup. Each test gets
 * its own root, which afterEach unmounts together with the keyboard in the body.
 */
import { createRef } from 'react'
import { flushSync } from 'react-dom'
import { createRoot, type Root } from 'react-dom/client'
import { afterEach, expect, test, vi } from 'vitest'
import { testKernel } from '../../testing/testKernel'
import { KeyboardComponent } from './KeyboardComponent'
import type { KeyboardClick } from './keyboardKeys'
import { KeyboardRenderer, type KeyboardHandle, type KeyboardOptions } from './KeyboardRenderer'

let root: Root
afterEach(() => {
  // Puts the real timers back even if the test with fake ones fails.
  vi.useRealTimers()
  flushSync(() => root.unmount())
})

function showKeyboard(options?: KeyboardOptions) {
  testKernel({ components: [KeyboardComponent] })
  const keyboard = createRef<KeyboardHandle>()
  root = createRoot(document.createElement('div'))
  flushSync(() => root.render(<KeyboardRenderer ref={keyboard} />))
  const clicks: KeyboardClick[] = []
  keyboard.current!.setClickCB((click) => clicks.push(click))
  flushSync(() => keyboard.current!.show(options))
  // Searches the whole document, since the keyboard is not inside the root's own element. Icon
  // buttons have no text and are found by their aria-label.
  const find = (face: string) =>
    [...document.querySelectorAll<HTMLElement>('.orvu-keyboard button')].find(
      (button) => button.textContent === face || button.getAttribute('aria-label') === face,
    )
  return {
    keyboard: keyboard.current!,
    clicks,
    find,
    // Looks each face up just before its click, because an earlier press may change it: "Q" exists
    // only after shift.
    press: (...faces: string[]) => faces.forEach((face) => flushSync(() => find(face)!.click())),
  }
}

test('the owner hears letters in their case and marks of the chosen width', () => {
  const { press, clicks } = showKeyboard()
  press('q', '大/小写', 'Q', '标点', '，', '空格')
  expect(clicks).toEqual([
    { key: 'q', keyCode: 81 },
    { key: '', keyCode: -1 },
    { key: 'Q', keyCode: 81 },
    { key: '', keyCode: -2 },
    { key: '，', keyCode: 188 },
    { key: ' ', keyCode: 32 },
  ])
})

test('switches that the owner has turned off do nothing', () => {
  const { press, clicks, find } = showKeyboard({ capital: { enable: false }, punctuation: { enable: false } })
  press('大/小写', '标点')
  expect([clicks, find('Q'), find('，')]).toEqual([[], undefined, undefined])
})

test('a key that is held writes again and again until it is released', () => {
  vi.useFakeTimers()
  const { find, clicks } = showKeyboard()
  find('a')!.dispatchEvent(new PointerEvent('pointerdown', { pointerType: 'mouse', bubbles: true }))
  // Ticks fall at 200 and 400 ms, hence two letters. No click event is sent, so none is added at
  // the release.
  vi.advanceTimersByTime(500)
  window.dispatchEvent(new PointerEvent('pointerup'))
  vi.advanceTimersByTime(500)
  expect(clicks.map(({ key }) => key).join('')).toBe('aa')
})

test('only the user closing the keyboard is told to the owner', () => {
  const { keyboard, press, find } = showKeyboard()
  const closed = vi.fn()
  keyboard.setCloseCB(closed)
  // Not a function, so the callback set before must stay in force.
  keyboard.setCloseCB(undefined as never)
  flushSync(() => keyboard.hide())
  expect([closed.mock.calls.length, find('a')]).toEqual([0, undefined])
  flushSync(() => keyboard.show())
  press('关闭')
  expect([closed.mock.calls.length, find('a')]).toEqual([1, undefined])
})
