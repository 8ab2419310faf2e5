import { flushSync } from 'react-dom'
import { expect, onTestFinished, test, vi } from 'vitest'
import type { CloudFileItem, FilePreviewState } from '@pages/files'
import { FileKind } from '@pages/ui-kit'
import { click, draw } from '@pages/ui-kit/testing/draw'
import { openTestWindow } from '@pages/window-system/testing/openTestWindow'
import { WindowKey } from '@shared/window-keys'
import FilePreviewPage from './FilePreviewPage'
import { onPlayerMessage } from './courseware/playerMessages'

function preview(state: FilePreviewState) {
  const { currentWindow, close } = openTestWindow({ cKey: WindowKey.filePreview, extraState: state })
  onTestFinished(close)
  const { host } = draw(<FilePreviewPage />)
  return { host, show: (next: FilePreviewState) => flushSync(() => currentWindow.show(next)) }
}

const picture = (url: string, source: CloudFileItem | null = null): FilePreviewState => ({
  type: 'image',
  data: { fileName: '截图.png', url, source },
})

test('a picture is zoomed and dragged, and the next one is seen the same way', () => {
  const { host, show } = preview(picture('https://a.example/1.png'))
  const image = () => host.querySelector('img')!
  const scale = () => Number(/scale\((.+)\)/.exec(image().style.transform)![1])
  const [zoomOut, zoomIn] = host.querySelectorAll('button')
  for (let press = 0; press < 10; press++) click(zoomOut)
  expect(scale()).toBeCloseTo(0.1)
  click(zoomIn)
  expect(scale()).toBeCloseTo(0.2)

  const point = (target: Element | Document, type: string, clientX: number, clientY: number) =>
    flushSync(() => target.dispatchEvent(new PointerEvent(type, { clientX, clientY, bubbles: true })))
  point(image(), 'pointerdown', 50, 50)
  point(document, 'pointermove', 80, 40)
  point(document, 'pointerup', 80, 40)
  point(document, 'pointermove', 500, 500)
  show(picture('https://a.example/2.png'))
  expect(image().src).toContain('2.png')
  expect(image().style.transform).toContain('translate(30px, -10px)')
})

test('only files of the cloud can be downloaded', () => {
  const { host, show } = preview(picture('https://a.example/1.png'))
  const buttons = () => host.querySelectorAll('button').length
  const before = buttons()
  show(picture('https://a.example/1.png', { uid: 'f1' } as CloudFileItem))
  expect(buttons()).toBe(before + 1)
})

test('the player keeps the keys after a press on the title bar, and a text in it after a press on the text', () => {
  const data = { vxFileUid: 'a', vxFileName: '认识分数', vxPreviewUrl: 'about:blank' }
  const { host } = preview({ type: FileKind.vxCloud, data } as FilePreviewState)
  const maximize = host.querySelector<HTMLElement>('[title=最大化]')!
  maximize.focus()
  maximize.dispatchEvent(new PointerEvent('pointerup', { bubbles: true }))
  const player = host.querySelector('iframe')!
  expect(document.activeElement).toBe(player)

  const focus = vi.spyOn(player, 'focus')
  document.dispatchEvent(new PointerEvent('pointerup'))
  expect(focus).not.toHaveBeenCalled()
})

test('only the page of the player is heard, and only while it is that page', () => {
  const player = { contentWindow: window } as unknown as HTMLIFrameElement
  const hear = vi.fn()
  onTestFinished(onPlayerMessage(player, 'http://player.localhost/index.html', hear))
  const post = (origin: string, source: Window | null, data: unknown) =>
    window.dispatchEvent(new MessageEvent('message', { origin, source, data }))
  const message = { type: 'onPointerup' }
  post('http://player.localhost', null, message)
  post('http://other.example', window, message)
  post('http://player.localhost', window, undefined)
  expect(hear).not.toHaveBeenCalled()
  post('http://player.localhost', window, message)
  expect(hear).toHaveBeenCalledExactlyOnceWith(message)
})
