/*
 * Checks shortcuts on a test kernel, double taps, and which keys start editing a selected text.
 * `press` sends a key down and up through the body and returns the keydown event, which a test can
 * then inspect or hand on.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { addKeyBoardEvent } from '../../core/stage/addKeyBoardEvent'
import type { StageModel } from '../../core/stage/StageModel'
import { testKernel } from '../../testing/testKernel'
import { IModelService } from '../ids/IModelService'
import { imitateDblClick } from './imitateDblClick'
import { keydownToEnterEdit } from './keydownToEnterEdit'

afterEach(() => vi.useRealTimers())

const keys = { enter: 13, a: 65, left: 37 }
function press(key: keyof typeof keys, init: KeyboardEventInit = {}) {
  // `init` is spread last so that it can replace `key`, as the case of the tab does.
  const event = new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true, ...init })
  // Defined on the event itself, so that handlers reading `keyCode` get the number from `keys`.
  Object.defineProperty(event, 'keyCode', { value: keys[key] })
  document.body.dispatchEvent(event)
  document.body.dispatchEvent(new KeyboardEvent('keyup', { key, bubbles: true }))
  return event
}

test('a shortcut rests while the stage has none, and leaves without the others of its key', () => {
  const stage = testKernel().get(IModelService).getModelSync<StageModel>('stage', 'Stage')!
  const calls: string[] = []
  const first = addKeyBoardEvent({ key: 'enter', eventHandler: () => calls.push('first') })
  const second = addKeyBoardEvent({ key: ['esc', 'enter'], eventHandler: () => calls.push('second') })
  press('enter')
  expect(calls).toEqual(['first', 'second'])
  // Takes away only its own handler; the second one still answers to the same key.
  first.dispose()
  press('enter')
  expect(calls).toEqual(['first', 'second', 'second'])
  stage.data.set('enableShortcuts', false)
  // The handlers rest, yet the browser's default is still prevented.
  expect(press('enter').defaultPrevented).toBe(true)
  expect(calls).toHaveLength(3)
  second.dispose()
})

test('two quick taps are a double tap; a third one begins anew', () => {
  // The clock must not start near 0: `imitateDblClick` begins with a last tap at 0, and a first
  // tap before 400 ms would pass for the second of a pair.
  vi.useFakeTimers({ now: 1000 })
  let doubles = 0
  const tap = imitateDblClick(() => doubles++)
  // The taps fall at 1000, 1300, 1500 and 1950. The second completes a pair and resets the count,
  // the third begins anew, and the fourth comes 450 ms later, which is too late.
  for (const pause of [0, 300, 200, 450]) {
    vi.advanceTimersByTime(pause)
    tap(new Event('touchend'))
  }
  expect(doubles).toBe(1)
})

for (const [what, key, init, starts] of [
  ['a letter', 'a', {}, true],
  ['an arrow', 'left', {}, false],
  ['a tab', 'a', { key: 'Tab' }, false],
  ['a shortcut', 'a', { ctrlKey: true }, false],
] as const)
  test(`${what} typed on a selected text ${starts ? 'starts' : 'does not start'} editing it`, () => {
    const editor = { IsEditable: false, SetCaretOffsetToDocumentEnd() {}, DocumentManager: { SelectAll() {} } }
    expect(keydownToEnterEdit(editor, press(key, init))).toBe(starts)
    expect(editor.IsEditable).toBe(starts)
  })
