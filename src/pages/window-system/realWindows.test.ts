import { HostWindowService } from '@desktop/host-window'
import { startPages } from '@desktop/testing/startPages'
import { WindowService } from '@desktop/windows'
import { SocketPort } from '@shell/port/SocketPort'
import type { ShellWindow } from '@shell/types'
import { afterAll, afterEach, beforeAll, expect, onTestFinished, test, vi } from 'vitest'

/** The host page declares one window; the page of that window only says that it has rendered. */
const script = `
  import { ChildWindowManager } from '@pages/window-system/ChildWindowManager'
  import { windowMessageChannel } from '@pages/window-system/messages/windowMessageChannel'
  import { markWindowKey } from '@pages/window-system/windowKey'

  const key = markWindowKey(window)
  const manager = ChildWindowManager.getInstance()
  if (key) {
    document.title = JSON.stringify(manager.get(key).getOptions().extraState)
    windowMessageChannel.send('mix-window-child-window-finish-render')
    const page = (window.number = Math.random())
    const tell = () => windowMessageChannel.send('heard', page)
    windowMessageChannel.handle('which page', () => page)
    manager.get(key).on('extraStateUpdate', () => tell())
    manager.get(key).once('extraStateUpdate', () => tell())
  } else {
    const place = { horizontal: 'center', vertical: 'center' }
    const size = { width: 400, height: 301, position: place, shadow: true, readyToShow: true }
    manager.add(manager.createWindow({ cKey: 'lesson', loadType: 'windowOpen', routePath: '#/lesson', ...size }))
    window.heard = []
    windowMessageChannel.on('heard', (_sender, page) => heard.push(page))
    window.ask = () => windowMessageChannel.invoke('which page')
  }
`

let pages: Awaited<ReturnType<typeof startPages>>
let host: ShellWindow
const lesson = () => [...pages.shell.windows.values()].find(({ name }) => name === 'mix-window-lesson')
const title = () =>
  expect.poll(() =>
    lesson()
      ?.eval('document.title')
      .catch(() => undefined),
  )
/** Opens the window. Resolves when its page has rendered. */
async function show(state: object) {
  await host.eval(`new Promise((resolve) => {
    childWindowManager.on('render', () => resolve())
    childWindowManager.show('lesson', ${JSON.stringify(state)})
  })`)
  expect(await lesson()!.eval('document.title')).toBe(JSON.stringify(state))
}

beforeAll(async () => {
  pages = await startPages(script)
  const log = { info() {}, error() {} }
  const service = new HostWindowService(pages.shell, new WindowService(pages.shell), log as never)
  host = (await service.initWindow({ url: 'index.html#/mix-window', loadMode: 'backend' })).native!
  await new Promise<void>((resolve) => host.on('load-finished', resolve))
})
afterEach(async () => {
  await host.eval(`void childWindowManager.close('lesson', true)`)
  await expect.poll(lesson).toBeUndefined()
})
afterAll(() => pages.end())

test('a window opens with its state and takes its size and border once its page has rendered', async () => {
  await show({ page: 1 })
  await expect.poll(() => lesson()!.bounds()).toMatchObject({ width: 402, height: 304 })
})

test('a page can do all that the app asks of it from the first moment on', async () => {
  const unable = await host.eval(`new Promise((resolve) => {
    let unable = 0
    const looking = setInterval(() => (unable += childWindowManager.get('lesson').getHandler().flashFrame ? 0 : 1))
    childWindowManager.on('render', () => {
      clearInterval(looking)
      resolve(unable)
    })
    childWindowManager.show('lesson', { page: 1 })
  })`)
  expect(unable).toBe(0)
})

test('a window that is ended and shown in one go comes back with its new state', async () => {
  await show({ page: 1 })
  await host.eval(`void childWindowManager.close('lesson', true)`)
  await show({ page: 2 })
})

test('a reloaded window is still heard', async () => {
  await show({ page: 2 })
  await lesson()!.eval(`document.title = 'old'; void location.reload()`)
  await title().toBe('{"page":2}')
  await host.eval(`childWindowManager.get('lesson').on('resize', () => (document.title = 'resized'))`)
  // The host page hears of the new page a moment after its script has run.
  let width = 500
  const titleAfterResize = async () => {
    await lesson()!.setBounds({ width: width++ })
    return host.eval('document.title')
  }
  await expect.poll(titleAfterResize).toBe('resized')
})

test('a reloaded page takes the place of the one before, with its handlers and listeners', async () => {
  await show({ page: 2 })
  const before = await lesson()!.eval('number')
  await lesson()!.eval('void location.reload()')
  await expect.poll(() => host.eval('ask()').catch(() => before)).not.toBe(before)
  const now = await host.eval('ask()')
  await host.eval('void (heard.length = 0)')
  await host.eval(`void childWindowManager.show('lesson', { page: 3 })`)
  expect(await host.eval('heard')).toEqual([now, now])
})

test('a window whose connection to the desktop process breaks loads again, and gets another one', async () => {
  const attach = vi.spyOn(SocketPort.prototype, 'attach')
  onTestFinished(() => attach.mockRestore())
  await show({ page: 1 })
  await expect.poll(() => attach.mock.calls.length).toBe(1)
  // It isn't new any more.
  const before = await lesson()!.eval('performance.now = () => 60_000, number')
  attach.mock.calls[0][0].terminate()
  await expect.poll(() => attach.mock.calls.length, { timeout: 5000 }).toBe(2)
  expect(await lesson()!.eval('number')).not.toBe(before)
  await title().toBe(JSON.stringify({ page: 1 }))
})
