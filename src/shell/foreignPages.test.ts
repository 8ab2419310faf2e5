import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, onTestFinished, test, vi } from 'vitest'
import { ControlLink } from './control/ControlLink.ts'
import { startShell } from './testing/startShell.ts'
import type { Shell, ShellWindow } from './types.ts'
import type { PageWindow } from './window/PageWindow.ts'

// What a page of somebody else tries in order to reach the machine.
const attack = `<!doctype html><script>
  const tries = {
    bridge: () => typeof window.__shell,
    script: () => typeof shellConstants,
    call: () => fetch('http://app.localhost/__shell/sync', { method: 'POST', body: '{}' }).then((r) => r.status, () => 'blocked'),
    port: () => new Promise((resolve) => {
      const socket = new WebSocket('ws://app.localhost/__shell/port?window=1&name=x')
      socket.onopen = () => resolve('open')
      socket.onerror = () => resolve('blocked')
    }),
    file: () => new Promise((resolve) => {
      const picture = new Image()
      picture.onload = () => resolve('seen')
      picture.onerror = () => resolve('blocked')
      picture.src = decodeURIComponent(location.search.slice(1))
    }),
  }
  const results = Promise.all(Object.entries(tries).map(async ([name, run]) => [name, await run()])).then(Object.fromEntries)
  results.then((result) => parent.postMessage({ ...result, style: getComputedStyle(document.body).color }, '*'))
</script>`
const nothing = { bridge: 'undefined', script: 'undefined', call: 'blocked', port: 'blocked', file: 'blocked' }

const picture = '<svg xmlns="http://www.w3.org/2000/svg" width="4" height="4"/>'

let shell: Shell
let host: ShellWindow
let foreign: Server
let foreignAddress: string
let picturePath: string
let end: () => Promise<void>

beforeAll(async () => {
  const others: Record<string, string> = {
    '/popups': 'setInterval(() => open("/", "", "noopener"), 10)',
    '/back': 'history.back()',
    '/commands': `addEventListener('load', () => {
      const box = document.body.appendChild(document.createElement('div')).attachShadow({ mode: 'open' })
      const field = box.appendChild(document.createElement('input'))
      const common = { bubbles: true, cancelable: true, composed: true }
      const key = (key) => new KeyboardEvent('keydown', { ...common, ctrlKey: true, key })
      const wheel = (ctrlKey) => new WheelEvent('wheel', { ...common, ctrlKey })
      const menu = () => new MouseEvent('contextmenu', common)
      const isLeft = (event) => document.body.dispatchEvent(event)
      const find = key('f')
      parent.postMessage({
        left: [isLeft(key('c')), isLeft(wheel(false)), field.dispatchEvent(menu())],
        stopped: [isLeft(find), isLeft(key('p')), isLeft(key('+')), isLeft(wheel(true)), isLeft(menu())],
        seemsTaken: [find.defaultPrevented, (find.preventDefault(), find.defaultPrevented)],
      }, '*')
    })`,
    '/elsewhere': 'top.location = "http://app.localhost/other.html"',
    '/to another place in it': 'top.location.replace("http://app.localhost/index.html#/other")',
  }
  foreign = createServer(({ url = '' }, response) => {
    const script = others[decodeURIComponent(url)]
    response.setHeader('Content-Type', 'text/html').end(script ? `<script>${script}</script>` : attack)
  }).listen(0)
  foreignAddress = `http://127.0.0.1:${(foreign.address() as AddressInfo).port}/`
  const started = await startShell({
    'index.html': '<!doctype html><title>Host</title>',
    'other.html': '<!doctype html><title>Other</title>',
  })
  ;({ shell, end } = started)
  picturePath = join(started.folder, '照片 1.svg')
  await writeFile(picturePath, picture)
  host = await shell.open({ url: 'index.html' })
  await new Promise<void>((resolve) => host.on('load-finished', resolve))
})
afterAll(async () => {
  await end()
  foreign.close()
})

const loadFrame = (path: string) =>
  host.eval(`new Promise((resolve) => {
    const frame = Object.assign(document.createElement('iframe'), { src: '${foreignAddress}${path}', onload: resolve })
    document.body.append(frame)
  })`)

test('a foreign page in a frame or in a window reaches neither bridge, port nor files', async () => {
  await host.styleFrames('body { color: rgb(1, 2, 3) }')
  const address = `${foreignAddress}?${encodeURIComponent(shell.server.fileAddress(picturePath))}`
  const inFrame = await host.eval(`new Promise((resolve) => {
    addEventListener('message', ({ data }) => resolve(data), { once: true })
    document.body.append(Object.assign(document.createElement('iframe'), { src: ${JSON.stringify(address)} }))
  })`)
  expect(inFrame).toEqual({ ...nothing, style: 'rgb(1, 2, 3)' })

  const window = await shell.open({ url: address })
  await new Promise<void>((resolve) => window.on('load-finished', resolve))
  expect(await window.eval('results')).toEqual(nothing)
})

test('in a frame, too, keys and clicks print, enlarge and reload nothing', async () => {
  const heard = host.eval(
    `new Promise((resolve) => addEventListener('message', ({ data }) => resolve(data), { once: true }))`,
  )
  await loadFrame('commands')
  expect(await heard).toEqual({
    left: [true, true, true],
    stopped: [false, false, false, false, false],
    // Editors in pages use only keys that nobody has taken.
    seemsTaken: [false, true],
  })
})

test('a page in a frame that has lost its process is loaded again', async () => {
  const sessions = vi.spyOn(ControlLink.prototype, 'session')
  const told = vi.spyOn(console, 'error').mockImplementation(() => {})
  onTestFinished(() => [sessions, told].forEach((spy) => spy.mockRestore()))
  await loadFrame('large')
  const loaded = host.eval(
    `new Promise((resolve) => document.querySelector('iframe[src$=large]').onload = () => resolve())`,
  )
  sessions.mock.results.at(-1)!.value.tell('Page.crash')
  await loaded
  expect(told).toHaveBeenCalled()
})

test('a foreign page that opens windows all the time keeps none, and takes none from the app', async () => {
  await loadFrame('popups')
  for (let opened = 0; opened < 3; opened++)
    expect(await host.eval(`open('index.html', 'lesson${opened}') !== null`)).toBe(true)
  await host.eval(`document.querySelector('iframe[src$=popups]').remove()`)
  const own = [...shell.windows.values()].filter((window) => window.opener === host)
  expect(own.map(({ name }) => name)).toEqual(['lesson0', 'lesson1', 'lesson2'])
  for (const window of own) await expect.poll(() => window.eval('document.title')).toBe('Host')
  for (const window of own) await window.destroy()
})

for (const way of ['back', 'elsewhere', 'to another place in it'])
  test(`a foreign page in a frame can’t lead the window ${way}`, async () => {
    await host.eval('void (window.isSame = true)')
    await loadFrame(way)
    // Another page has come by then.
    await loadFrame('')
    expect(await host.eval('window.isSame && document.title + location.hash')).toBe('Host')
  })

for (const way of ['elsewhere', 'back'])
  test(`a foreign page can’t use that the app may lead the window: ${way}`, async () => {
    ;(host as PageWindow).letNavigate()
    await loadFrame(way)
    await loadFrame('')
    expect(await host.eval('document.title')).toBe('Host')
  })

test('the app leads a window to another place in its page', async () => {
  const window = await shell.open({ url: 'index.html#/one' })
  await new Promise<void>((resolve) => window.on('load-finished', resolve))
  await window.load('index.html#/two')
  expect(await window.eval('location.hash')).toBe('#/two')
  await window.destroy()
})

test('a window of the app shows files of this machine, and stays in the app', async () => {
  const size = await host.eval(`new Promise((resolve, reject) => {
    const picture = new Image()
    picture.onload = () => resolve(picture.naturalWidth)
    picture.onerror = () => reject(new Error('no picture'))
    picture.src = __shell.fileAddress(${JSON.stringify(picturePath)})
  })`)
  expect(size).toBe(4)

  await host.eval(`void (location.href = ${JSON.stringify(foreignAddress)})`)
  await loadFrame('')
  expect(await host.eval('document.title')).toBe('Host')
})
