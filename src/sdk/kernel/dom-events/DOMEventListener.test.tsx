import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { testKernel } from '../../testing/testKernel'
import { IDOMEventListener, type DomEventOptions, type HubEventMap } from '../ids/IDOMEventListener'

let outer: HTMLElement
let inner: HTMLElement
let calls: string[]
let listen: (name: string, target: HTMLElement, type: keyof HubEventMap, options?: DomEventOptions) => () => void

beforeEach(() => {
  outer = document.body.appendChild(document.createElement('div'))
  inner = outer.appendChild(document.createElement('p'))
  calls = []
  const hub = testKernel().get(IDOMEventListener)
  listen = (name, target, type, options) => {
    const { dispose } = hub.addEvent(target, type, () => calls.push(name), options)
    return dispose
  }
})
afterEach(() => outer.remove())

const press = (button = 0) => inner.dispatchEvent(new MouseEvent('mousedown', { bubbles: true, button }))
const touch = (type: string) =>
  inner.dispatchEvent(Object.assign(new Event(type, { bubbles: true }), { touches: [{ clientX: 1, clientY: 2 }] }))

test('a left press is heard as mouse, as pointer and as left pointer, a right one not as left', () => {
  listen('left', inner, 'ORVULeftPointerDown')
  listen('pointer', inner, 'ORVUPointerDown')
  listen('mouse', inner, 'mousedown')
  press()
  press(2)
  expect(calls).toEqual(['mouse', 'pointer', 'left', 'mouse', 'pointer'])
})

test('a tap counts as one press, also where the finger rested', async () => {
  vi.useFakeTimers()
  try {
    listen('inner', inner, 'ORVUPointerDown')
    listen('outer', outer, 'ORVUPointerDown')
    touch('touchstart')
    await vi.advanceTimersByTimeAsync(200)
    touch('touchend')
    press()
    expect(calls).toEqual(['inner', 'outer'])
    press()
    expect(calls).toHaveLength(4)
  } finally {
    vi.useRealTimers()
  }
})

test('a stopped type goes no further, except to those who must hear it', () => {
  listen('inner', inner, 'ORVUPointerDown', { stopPropagation: true })
  listen('outer', outer, 'ORVUPointerDown')
  listen('sure', outer, 'ORVUPointerDown', { ensure: true })
  listen('mouse', outer, 'mousedown')
  press()
  expect(calls).toEqual(['inner', 'mouse', 'sure'])
})

test('one who leaves takes nobody along', () => {
  const leave = listen('first', inner, 'mousedown')
  listen('second', inner, 'mousedown')
  leave()
  leave()
  press()
  expect(calls).toEqual(['second'])
})

test('only the option prevents the default action', () => {
  const hub = testKernel().get(IDOMEventListener)
  hub.addEvent(inner, 'wheel', (event) => event.preventDefault())
  const wheel = () => new Event('wheel', { cancelable: true })
  const ignored = wheel()
  inner.dispatchEvent(ignored)
  hub.addEvent(inner, 'wheel', () => {}, { preventDefault: true })
  const prevented = wheel()
  inner.dispatchEvent(prevented)
  expect([ignored.defaultPrevented, prevented.defaultPrevented]).toEqual([false, true])
})

test('a drag ends at the release, at the first move without a button, or when the system takes the touch', () => {
  listen('end', outer, 'DragMouseUpCapture', { capture: true })
  const move = (buttons: number) => inner.dispatchEvent(new MouseEvent('mousemove', { bubbles: true, buttons }))
  move(1)
  expect(calls).toEqual([])
  move(0)
  inner.dispatchEvent(new MouseEvent('mouseup', { bubbles: true }))
  inner.dispatchEvent(new Event('touchcancel', { bubbles: true }))
  expect(calls).toEqual(['end', 'end', 'end'])
})
