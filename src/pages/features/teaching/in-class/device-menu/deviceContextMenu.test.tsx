import { flushSync } from 'react-dom'
import { expect, onTestFinished, test, vi } from 'vitest'
import { click, draw, find } from '@pages/ui-kit/testing/draw'
import { DeviceContextMenu } from './DeviceContextMenu'

const entries = [
  { key: 'group', label: '设置分组', children: [{ key: 'create', label: '创建分组' }] },
  { key: 'reboot', label: '重启' },
]

const restOn = (entry: string) => {
  flushSync(() => find(entry).dispatchEvent(new MouseEvent('mouseover', { bubbles: true })))
  flushSync(() => vi.runAllTimers())
}
const isSubmenuOpen = () => document.body.textContent!.includes('创建分组')

test('a submenu opens under the mouse and by a press, and goes with either', () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const { host } = draw(<DeviceContextMenu useItems={() => entries}>墙</DeviceContextMenu>)
  flushSync(() => host.firstElementChild!.dispatchEvent(new MouseEvent('contextmenu', { bubbles: true })))

  restOn('设置分组')
  expect(isSubmenuOpen()).toBe(true)
  restOn('重启')
  expect(isSubmenuOpen()).toBe(false)

  restOn('设置分组')
  // Whoever presses an entry whose submenu has just come up wants to see it.
  click('设置分组')
  expect(isSubmenuOpen()).toBe(true)
  click('设置分组')
  expect(isSubmenuOpen()).toBe(false)

  flushSync(() => window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' })))
  expect(document.body.textContent).not.toContain('重启')
})
