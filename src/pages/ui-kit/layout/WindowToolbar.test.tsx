import { ChildWindowManager, type ChildWindowObject } from '@pages/window-system'
import { expect, onTestFinished, test, vi } from 'vitest'
import { click, draw, find } from '../testing/draw'
import { WindowToolbar } from './WindowToolbar'

function openWindow() {
  const calls: string[] = []
  const listeners = new Map<string, () => void>()
  let isMaximized = false
  const change = (next: boolean, event: string) => {
    isMaximized = next
    calls.push(event)
    listeners.get(event)?.()
  }
  const controlled = {
    getKey: () => 'toolbar-test',
    getOptions: () => ({}),
    isMaximize: () => isMaximized,
    maximize: () => change(true, 'maximize'),
    unmaximize: () => change(false, 'unmaximize'),
    minimize: () => calls.push('minimize'),
    hide: () => calls.push('hide'),
    close: () => calls.push('close'),
    on(event: string, listener: () => void) {
      listeners.set(event, listener)
      return () => listeners.delete(event)
    },
  }
  const manager = ChildWindowManager.getInstance()
  manager.add(controlled as unknown as ChildWindowObject)
  Object.assign(window, { __cKey__: 'toolbar-test' })
  onTestFinished(() => {
    manager.remove('toolbar-test')
    Object.assign(window, { __cKey__: undefined })
  })
  return calls
}

const doubleClick = (host: Element) =>
  host.firstElementChild!.dispatchEvent(new MouseEvent('dblclick', { bubbles: true }))

test('the title bar minimises, maximises, restores and closes its window', () => {
  const calls = openWindow()
  const { host } = draw(<WindowToolbar windowKey="toolbar-test" canMaximize />)
  click('最小化')
  click('最大化')
  click('向下还原')
  doubleClick(host)
  click('关闭')
  expect(calls).toEqual(['minimize', 'maximize', 'unmaximize', 'maximize', 'close'])
})

test('a window with something unsaved asks before it closes', async () => {
  const calls = openWindow()
  draw(<WindowToolbar windowKey="toolbar-test" hasChanges />)
  click('关闭')
  await vi.waitFor(() => find('继续编辑'))
  click('继续编辑')
  expect(calls).toEqual([])
  click('关闭')
  await vi.waitFor(() => find('放 弃'))
  click('放 弃')
  expect(calls).toEqual(['close'])
})

test('a window that can only be hidden has no maximise button and ignores double clicks', () => {
  const calls = openWindow()
  const { host } = draw(<WindowToolbar windowKey="toolbar-test" closeMode="hide" />)
  doubleClick(host)
  expect(() => find('最大化')).toThrow()
  click('关闭')
  expect(calls).toEqual(['hide'])
})
