import { act } from 'react'
import { createRoot } from 'react-dom/client'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { useCloseRequest } from '../closeRequests'
import { openTestWindow } from '../testing/openTestWindow'
import { DragArea } from './DragArea'
import { NoDragArea } from './NoDragArea'
import { useCurrentWindow } from './useCurrentWindow'
import { withWindowProvider } from './withWindowProvider'

const page = globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }
const drags: [string, boolean][] = []
let testWindow: ReturnType<typeof openTestWindow>

beforeEach(() => {
  page.IS_REACT_ACT_ENVIRONMENT = true
  testWindow = openTestWindow({ extraState: { title: '分数' }, borderRadius: 10, shadow: true })
  drags.length = 0
  window.dragHelper = {
    enabled: (frameName) => void drags.push([frameName, true]),
    disabled: (frameName) => void drags.push([frameName, false]),
  }
})
afterEach(() => {
  page.IS_REACT_ACT_ENVIRONMENT = undefined
  testWindow.close()
  delete (window as Partial<Window>).dragHelper
  document.documentElement.removeAttribute('style')
  document.body.removeAttribute('style')
  document.body.innerHTML = ''
})

function draw(Page: () => JSX.Element) {
  const root = createRoot(document.body.appendChild(document.createElement('div')))
  const WindowPage = withWindowProvider('settings')(Page)
  act(() => root.render(<WindowPage />))
  return () => act(() => root.unmount())
}

test('a wish to close the window goes to the part that was drawn last, and to nobody where none has an answer', () => {
  const answered: string[] = []
  const Part = ({ name }: { name: string }) => {
    useCloseRequest(name === 'silent' ? undefined : () => answered.push(name))
    return null
  }
  const unmounts = ['silent', 'title bar', 'full screen'].map((name) => draw(() => <Part name={name} />))
  for (const unmount of unmounts.reverse()) {
    window.answerCloseRequest!()
    unmount()
  }
  expect(answered).toEqual(['full screen', 'title bar'])
})

const press = (element: Element, type: string, screenX = 0) =>
  element.dispatchEvent(Object.assign(new MouseEvent(type, { bubbles: true, button: 0 }), { screenX, screenY: 0 }))

test('a page shows what its window was last shown with, inside the edge that it draws itself', () => {
  const unmount = draw(() => <b>{useCurrentWindow().extraState.title}</b>)
  expect(document.querySelector('#settings b')!.textContent).toBe('分数')
  expect(document.documentElement.style.margin).toBe('20px')
  expect(document.body.style.borderRadius).toBe('10px')

  act(() => testWindow.currentWindow.show({ title: '小数' }))
  expect(document.querySelector('#settings b')!.textContent).toBe('小数')
  unmount()
})

for (const dragWay of ['css', 'native'] as const)
  test(`the window follows a press in its drag area, but not in a no-drag area (${dragWay})`, () => {
    const unmount = draw(() => (
      <DragArea dragWay={dragWay}>
        <i />
        <NoDragArea>
          <b />
        </NoDragArea>
      </DragArea>
    ))
    const [title, button] = [document.querySelector('i')!, document.querySelector('b')!]
    press(title, 'pointerdown')
    press(title, 'pointerup')
    expect(drags).toEqual([
      ['mix-window-settings', true],
      ['mix-window-settings', false],
    ])
    press(button, 'pointerdown')
    press(button, 'pointerup')
    expect(drags.filter(([, isOn]) => isOn)).toHaveLength(1)
    unmount()
  })

test('the click that ends a drag reaches nobody, a plain click does', () => {
  const click = vi.fn()
  const unmount = draw(() => (
    <DragArea dragWay="native">
      <i onClick={click} />
    </DragArea>
  ))
  const title = document.querySelector('i')!
  for (const moves of [[40], []]) {
    press(title, 'pointerdown')
    for (const screenX of moves) press(title, 'pointermove', screenX)
    press(title, 'pointerup')
    press(title, 'click')
  }
  expect(click).toHaveBeenCalledOnce()
  unmount()
})
