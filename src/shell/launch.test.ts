import { setTimeout as pause } from 'node:timers/promises'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startShell } from './testing/startShell.ts'
import type { Shell, ShellWindow, ShellWindowEvents } from './types.ts'

const page = '<!doctype html><title>Lesson</title><script>sawBridge = !!window.__shell</script>'

let shell: Shell
let end: () => Promise<void>

beforeAll(async () => {
  ;({ shell, end } = await startShell(
    { 'index.html': page },
    { pageScript: () => `window.__shell.on('greeting', (name) => (document.title = name))` },
  ))
})
afterAll(() => end())

const heard = (window: ShellWindow, event: keyof ShellWindowEvents) =>
  new Promise<void>((resolve) => window.on(event, () => resolve()))

test('the desktop process opens a window, hears it load and talks with its page', async () => {
  const window = await shell.open({ url: 'index.html#/host', name: 'host', width: 400, height: 300 })
  await heard(window, 'load-finished')
  expect(await window.bounds()).toMatchObject({ width: 400, height: 300 })
  expect(await window.eval('[sawBridge, name, location.href]')).toEqual([
    true,
    'host',
    'http://app.localhost/index.html#/host',
  ])

  const sent = new Promise((resolve) => shell.ipc.on('report', (from, ...args) => resolve([from.name, ...args])))
  shell.ipc.handle('add', (_, a, b) => a + b)
  shell.ipc.onSync('path', () => '/home/teacher')
  await window.eval(`__shell.send('report', undefined, NaN, new Date(0))`)
  expect(await sent).toEqual(['host', undefined, NaN, new Date(0)])
  expect(await window.eval(`__shell.invoke('add', 1, 2)`)).toBe(3)
  await expect(window.eval(`__shell.invoke('missing')`)).rejects.toThrow('no handler for “missing”')
  expect(await window.eval(`__shell.sync('path')`)).toBe('/home/teacher')

  window.send('greeting', '你好')
  await expect.poll(() => window.eval('document.title')).toBe('你好')
})

test('a window can be closed at any moment, also while its page arrives', async () => {
  const opened = new Set<ShellWindow>()
  for (let wait = 10; wait < 50; wait += 2) {
    const window = await shell.open({ url: 'index.html' })
    opened.add(window)
    await pause(wait)
    void window.destroy().then(() => opened.delete(window))
  }
  await expect.poll(() => opened.size).toBe(0)
})
