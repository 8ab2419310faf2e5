import { useRef } from 'react'
import { expect, onTestFinished, test, vi } from 'vitest'
import { WsClient } from '@pages/channels'
import { provideTestClass } from '@pages/features/teaching/devices/testing/provideTestClass'
import { draw } from '@pages/ui-kit/testing/draw'
import { useRemoteInput } from './useRemoteInput'

function View() {
  const view = useRef<HTMLDivElement>(null)
  useRemoteInput(view, { position: { x: 0, y: 0 }, width: 100, height: 100 }, 'dev-1')
  return <div ref={view} />
}

for (const hasFocus of [true, false]) {
  test(`the first click and letter reach the student when the window ${hasFocus ? 'has' : 'gets'} the focus`, () => {
    vi.spyOn(document, 'hasFocus').mockReturnValue(hasFocus)
    const call = vi.spyOn(WsClient, 'call').mockResolvedValue({})
    onTestFinished(() => void vi.restoreAllMocks())
    provideTestClass()
    const { host } = draw(<View />)
    call.mockClear()
    host.firstChild!.dispatchEvent(new MouseEvent('mousedown', { bubbles: true, clientX: 50, clientY: 20 }))
    window.dispatchEvent(new KeyboardEvent('keydown', { key: 'a' }))
    expect(call.mock.calls.map(([, message]) => message)).toMatchObject([
      { mouseEvent: { left: true, x: 0.5, y: 0.2 } },
      { keyboardEvent: { key1: { key: 'a' } } },
    ])
  })
}

test('what is typed into a question above the picture stays on this computer', () => {
  const call = vi.spyOn(WsClient, 'call').mockResolvedValue({})
  onTestFinished(() => void vi.restoreAllMocks())
  provideTestClass()
  const content = (isAsked: boolean) => (
    <>
      <View />
      {isAsked && <div aria-modal="true" />}
    </>
  )
  const { host, redraw } = draw(content(false))
  host.firstChild!.dispatchEvent(new MouseEvent('mousedown', { bubbles: true, clientX: 50, clientY: 20 }))
  const press = () => {
    call.mockClear()
    const isLeftToPage = window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', cancelable: true }))
    return [isLeftToPage, call.mock.calls.length]
  }
  expect(press()).toEqual([false, 1])
  redraw(content(true))
  expect(press()).toEqual([true, 0])
})
