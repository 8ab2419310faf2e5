import type { MixWindow, WindowCommand } from '@shared/exposed'
import { expect, test, vi } from 'vitest'
import { WindowOpenChildWindow } from './child-window/WindowOpenChildWindow'
import { ChildWindowManager, type ManagedPage } from './ChildWindowManager'
import { memoryWindows } from './testing/memoryWindows'

/** A host page with open windows, and what the desktop process can tell it. */
function openHostPage(...keys: string[]) {
  let command!: (command: WindowCommand) => void
  const mixWindow = {
    messageChannel: { listenSend() {}, listenInvoke() {} },
    onBlur() {},
    onChildWindowShow() {},
    onChildWindowHide() {},
    onRequestCommand: (handler: typeof command) => (command = handler),
    getLoadMode: async () => 'backend',
  } as unknown as MixWindow
  const host: ManagedPage = { mixWindow }
  const manager = ChildWindowManager.getInstance(host)
  for (const cKey of keys) {
    const options = { cKey, loadType: 'windowOpen', width: 100, height: 100 } as const
    manager.add(new WindowOpenChildWindow(options, memoryWindows().windows))
    manager.show(cKey)
  }
  const running = () => keys.filter((key) => manager.get(key)!.isRunning())
  return { host, manager, running, command: (given: WindowCommand) => command(given) }
}

const afterTurn = () => new Promise((resolve) => setTimeout(resolve))

test('every page reaches the windows of the host page, and nothing else of it', () => {
  const { host, manager } = openHostPage('main')
  const page: ManagedPage = { opener: host, __cKey__: 'main' }
  const seenFromPage = ChildWindowManager.getInstance(page)
  expect(seenFromPage.get('main')).toBe(manager.get('main'))
  expect(ChildWindowManager.getInstance(page)).toBe(seenFromPage)
  expect(() => Object.assign(seenFromPage, { windows: new Map() })).toThrow()
  expect(page.opener).toEqual({ tag: 'replace' })
})

test('a closed window takes the listeners of its page with it', async () => {
  const { host, manager } = openHostPage('main', 'settings')
  const heard = { main: vi.fn(), settings: vi.fn(), host: vi.fn() }
  for (const __cKey__ of ['main', 'settings'] as const)
    ChildWindowManager.getInstance({ opener: host, __cKey__ }).on('show', heard[__cKey__])
  manager.on('show', heard.host)

  manager.close('settings')
  await afterTurn()
  manager.show('settings', { tab: 1 })
  expect([heard.main, heard.settings, heard.host].map(({ mock }) => mock.calls.length)).toEqual([1, 0, 1])
  expect(manager.get('settings')!.getOptions().extraState).toEqual({ tab: 1 })
})

test('windows are closed by their keys, by the desktop process and all at once', async () => {
  const { manager, running, command } = openHostPage('login', 'main', 'settings', 'globalMessageWindow')
  command({ commandName: 'close', params: 'settings' })
  command({ commandName: 'close', params: 'nobody' })
  await afterTurn()
  expect(running()).toEqual(['login', 'main', 'globalMessageWindow'])
  manager.closeAll(true, ['globalMessageWindow'])
  await afterTurn()
  expect(running()).toEqual(['globalMessageWindow'])
  expect(() => manager.add(manager.get('main')!)).toThrow('child window exists,main')
})
