/*
 * Checks the routing of commands, the placing of windows and their reopening against a fake shell.
 * Each test begins with `openWindows`, which creates a host window through the service, lets the
 * shell open a child from it and then registers and adopts that child.
 */
import { FakeShell } from '@shell/testing/FakeShell'
import type { FakeWindow } from '@shell/testing/FakeWindow'
import { expect, test } from 'vitest'
import { routeCommands } from './commandRouter'
import { WindowService } from './WindowService'

/** The host window with one child, and the way in which their pages send commands. */
async function openWindows() {
  const shell = new FakeShell()
  const service = new WindowService(shell)
  const host = service.registe('index.html', { key: 'mix-window' })
  const hostNative = (await host.create()) as FakeWindow
  // The native child has to exist first, because registering it with a native window is what marks
  // it as opened by a page.
  const childNative = shell.openChild(hostNative, 'index.html#/login', 'mix-window-login')!
  const child = service.registe(undefined, { key: 'mix-window-login' }, childNative)
  child.adopt()
  // `getWrapperWindow` adds the key's prefix itself, so commands carry the bare key.
  const route = routeCommands((key) => service.getWrapperWindow(key))
  return { shell, service, host, child, hostNative, childNative, route }
}

test('a page commands any open window by its key, and its own without one', async () => {
  const { host, child, hostNative, childNative, route } = await openWindows()
  await route('mix-window-login--hide', host)?.()
  expect([hostNative.isVisible(), childNative.isVisible()]).toEqual([true, false])
  await route('--show', child)?.()
  expect(childNative.isVisible()).toBe(true)

  await childNative.destroy()
  // In turn: no separator, a closed window, an unknown key, and two members of the wrapper that
  // are no commands of the channel.
  for (const command of ['show', 'mix-window-login--show', 'nobody--show', '--setUp', '--native']) {
    expect(route(command, host), command).toBeUndefined()
  }
})

test('windows are placed by distances to the edges of the work area or in its middle', async () => {
  const { child, childNative } = await openWindows()
  await child.setSize(400, 300)
  // The work area ends at 1920 and 1040, so x is 1920 - 20 - 400 = 1500 and y is 1040 - 30 - 300 =
  // 710.
  await child.setRect({ right: 20, bottom: 30 })
  expect(await childNative.bounds()).toEqual({ x: 1500, y: 710, width: 400, height: 300 })
  // The 5 gives way to the middle, (1920 - 400) / 2 = 760, while 60 is used as passed.
  await child.setPosition(5, 60, 'center')
  expect(await child.getPosition()).toEqual([760, 60])
  // Now the 60 gives way: (1040 - 300) / 2 = 370.
  await child.setPosition(5, 60, undefined, 'center')
  expect(await child.getPosition()).toEqual([5, 370])
})

test('a closed host window is created anew, a closed child is not', async () => {
  const { shell, service, host, child, hostNative } = await openWindows()
  // Its children go with it.
  await hostNative.destroy()
  // Two calls at the same time have to share one opening; a second window would make the size
  // below 2.
  await Promise.all([host.showOrCreate(), host.showOrCreate()])
  expect(shell.windows.size).toBe(1)
  expect(service.getWindow('mix-window')).not.toBe(hostNative)
  expect(host.isDestroyed()).toBe(false)

  // The child's native window went with the host's, and its wrapper can't open another.
  await expect(child.showOrCreate()).rejects.toThrow('is closed')
})
