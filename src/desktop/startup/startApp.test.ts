import { ServiceRegistry } from '@shared/registry'
import { defaultSettings } from '@shared/settings'
import { FakeShell } from '@shell/testing/FakeShell'
import type { FakeWindow } from '@shell/testing/FakeWindow'
import { mkdtemp, readFile, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { afterEach, beforeEach, expect, test } from 'vitest'
// Read before the tests' time runs: on a busy machine this alone can take longer.
import './runApp'
import { startApp } from './startApp'

let shell: FakeShell
beforeEach(async () => {
  shell = new FakeShell()
  shell.app.userFolder = await mkdtemp(join(tmpdir(), 'start-'))
})
afterEach(async () => {
  await shell.app.quit()
  await rm(shell.app.userFolder, { recursive: true })
})

const start = (...args: string[]) =>
  startApp(shell, {
    settings: async () => ({ ...defaultSettings, discoveryFolder: shell.app.path('discovery') }),
    resources: '/resources',
    args,
    registry: new ServiceRegistry(),
    // They would start programs of their own.
    services: [],
  })

async function logged() {
  const lines = (await readFile(join(shell.app.path('userData'), 'logs/app.log'), 'utf8')).trim().split('\n')
  return lines
    .filter((line) => !/getNativePortInterval|Linux Distro|AccServer/.test(line))
    .map((line) => line.replace(/^.*?\(app\) /, ''))
}
const hostWindow = () => [...shell.windows.values()].at(-1) as FakeWindow

test('the app opens its hidden host window and logs its start', async () => {
  await start()
  expect(await logged()).toEqual(['start bootstrap app', 'app started'])
  expect(hostWindow().url).toBe('index.html#/mix-window?loginArgv=none')
  expect(hostWindow().isVisible()).toBe(false)
})

test('a start without the user is told to the host page, but not to the one that comes after a crash', async () => {
  await start('--hidden')
  expect(hostWindow().url).toBe('index.html#/mix-window?loginArgv=hidden')
  await hostWindow().losePage('killed')
  await expect.poll(hostWindow).toBeDefined()
  expect(hostWindow().url).toBe('index.html#/mix-window?loginArgv=none')
})

test('a second instance ends at once with code 0', async () => {
  shell.app.isOnlyInstance = false
  expect(await start()).toBe(false)
  expect(await logged()).toEqual(['gotTheLock fail'])
  expect(shell.app.ended).toEqual({ code: 0 })
  expect(shell.windows.size).toBe(0)
})

/** The tray waits for it. */
async function openFirstWindow() {
  const window = shell.openChild(hostWindow(), 'index.html#/login', 'login')!
  window.finishLoad()
  await expect.poll(() => shell.tray.icon).toBeDefined()
  await window.destroy()
}

test('the tray and a second start bring the app forward, also after its host window has closed', async () => {
  await start()
  await openFirstWindow()
  shell.app.startAgain()
  expect(hostWindow().page.received.at(-1)).toEqual({
    name: 'mix-window-message-channel-listen-send',
    args: ['click-tray', []],
  })

  const first = hostWindow()
  await first.destroy()
  shell.tray.icon!.click()
  await expect.poll(hostWindow).toBeDefined()
  expect(hostWindow()).not.toBe(first)
  expect((await logged()).slice(-2)).toEqual(['openApp click-tray', 'openApp mixWindow showOrCreate'])
})

for (const [what, isAsking, ended] of [
  ['ends the app', false, { code: 0 }],
  ['leaves the end to a host page that asks the teacher', true, undefined],
] as const)
  test(`the tray ${what}`, async () => {
    await start()
    await openFirstWindow()
    const { page } = hostWindow()
    const asked = new Promise<void>((resolve) =>
      page.on('mix-window-message-channel-listen-invoke', (name: string, id: string) => {
        page.send('mix-window-message-channel-invoke-result-success', id, isAsking)
        resolve()
      }),
    )
    shell.tray.icon!.menu.find(({ label }) => label === '退出')!.click()
    await asked
    await wait(0)
    expect(shell.app.ended).toEqual(ended)
  })

for (const [first, relaunches] of [
  ['crashed', true],
  ['killed', false],
] as const) {
  test(`a page process that is ${first} first ${relaunches ? 'restarts the app' : 'uses up the restart'}`, async () => {
    await start()
    await shell.openChild(hostWindow(), 'index.html#/a', 'a')!.losePage(first)
    await shell.openChild(hostWindow(), 'index.html#/b', 'b')!.losePage('crashed')
    expect(shell.app.relaunched !== undefined).toBe(relaunches)
  })
}

test('a browser that ended by itself comes back with the host window', async () => {
  await start()
  const first = hostWindow()
  await first.destroy()
  shell.emit('browser-gone', true)
  await expect.poll(hostWindow).toBeDefined()
  expect(hostWindow().url).toBe(first.url)

  shell.emit('browser-gone', false)
  expect(shell.app.ended).toEqual({ code: 1 })
})
