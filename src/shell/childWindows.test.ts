import { setTimeout as wait } from 'node:timers/promises'
import { afterAll, beforeAll, expect, onTestFinished, test, vi } from 'vitest'
import { ControlLink } from './control/ControlLink.ts'
import { startShell } from './testing/startShell.ts'
import type { Shell, ShellWindow, ShellWindowEvents } from './types.ts'

const pages = {
  'index.html': `<!doctype html><title>Host</title><a id="outside" target="_blank" href="https://example.org/">More</a>`,
  'child.html': '<!doctype html><title>Child</title><script>bridge = typeof __shell</script><p>你好</p>',
}

let shell: Shell
let host: ShellWindow
let end: () => Promise<void>

beforeAll(async () => {
  ;({ shell, end } = await startShell(pages))
  host = await openHost()
})
afterAll(() => end())

const heard = (window: ShellWindow, event: keyof ShellWindowEvents) =>
  new Promise<void>((resolve) => window.on(event, () => resolve()))

async function openHost() {
  const window = await shell.open({ url: 'index.html' })
  await heard(window, 'load-finished')
  return window
}

test('a page opens a window that the desktop process has planned, and reaches into it', async () => {
  const off = shell.onChildOpening((name, features, opener) => {
    expect([name, features, opener]).toEqual(['child', 'width=300,height=200,note=a%2Cb', host])
    return { width: 320 }
  })
  const created = new Promise<ShellWindow>((resolve) => shell.onChildCreated(resolve))
  await host.eval(`void (child = window.open('child.html', 'child', 'width=300,height=200,note=a%2Cb'))`)
  off()

  await expect.poll(() => host.eval(`child.document.querySelector('p')?.textContent`)).toBe('你好')
  const child = await created
  expect(child).toMatchObject({ name: 'child', opener: host })
  expect(await child.bounds()).toMatchObject({ width: 320, height: 200 })

  // The same name again is the same window; no name is always a new one.
  expect(await host.eval(`window.open('', 'child') === child`)).toBe(true)
  expect(await host.eval(`window.open('child.html') !== window.open('child.html')`)).toBe(true)
  await host.eval(`void window.open('index.html', 'child')`)
  await expect.poll(() => child.eval('document.title').catch(() => '')).toBe('Host')
  await child.destroy()
  await expect.poll(() => host.eval('child.closed')).toBe(true)
})

test('a window loads its page with the bridge, however late the browser takes that in', async () => {
  const { send } = ControlLink.prototype
  let taken = Promise.resolve()
  const slow = vi.spyOn(ControlLink.prototype, 'send').mockImplementation(function (this: ControlLink, ...command) {
    if (command[0] === 'Page.addScriptToEvaluateOnNewDocument') taken = wait(300)
    return taken.then(() => send.apply(this, command))
  })
  onTestFinished(() => slow.mockRestore())
  await host.eval(`void (child = window.open('child.html'))`)
  await expect.poll(() => host.eval('child.bridge')).toBe('object')
})

test('the desktop process refuses windows, and other sites go to the user’s browser', async () => {
  const before = shell.windows.size
  const off = shell.onChildOpening(() => 'refuse')
  expect(await host.eval(`window.open('child.html', 'unwanted')`)).toBeNull()
  off()

  const addresses: string[] = []
  shell.on('external', (address) => addresses.push(address))
  expect(await host.eval(`window.open('https://example.com/')`)).toBeNull()
  await host.eval(`document.querySelector('#outside').click()`)
  expect(addresses).toEqual(['https://example.com/', 'https://example.org/'])
  expect(shell.windows.size).toBe(before)
})

test('the page asks before it closes, and takes its children along', async () => {
  const window = await openHost()
  await window.eval(`void window.open('child.html', 'dependent')`)
  const child = [...shell.windows.values()].find((each) => each.name === 'dependent')!

  const off = window.on('close-request', ({ refuse }) => refuse())
  const asked = heard(window, 'close-request')
  await window.eval('void setTimeout(() => window.close())')
  await asked
  // A reload is no request to close.
  const reloaded = heard(window, 'load-finished')
  await window.reload()
  await reloaded
  expect(window.isDestroyed()).toBe(false)

  off()
  const childClosed = heard(child, 'closed')
  await window.close()
  await childClosed
})

test('a crashed page loses its windows; others live on and new ones open', async () => {
  const window = await openHost()
  const reasons: string[] = []
  shell.on('page-gone', (_, reason) => reasons.push(reason))
  const closed = heard(window, 'closed')
  void window.load('chrome://crash').catch(() => {})
  await closed
  expect(reasons).toEqual(['crashed'])
  expect(await host.eval('document.title')).toBe('Host')
  expect(await (await openHost()).eval('document.title')).toBe('Host')
})
