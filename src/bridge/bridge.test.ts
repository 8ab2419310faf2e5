import { serveChannel } from '@desktop/channels'
import { startPages } from '@desktop/testing/startPages'
import type { ChannelContract } from '@shared/channels/channelContract'
import type { ShellWindow } from '@shell/types'
import { readFile, writeFile } from 'node:fs/promises'
import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { hostname } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, test } from 'vitest'

const script = `
  import { createClient, LoggerClient, WindowProxy } from '@pages/channels'
  const echo = createClient({ name: 'test-echo', commands: { say: 'invoke' } })
  Object.assign(window, { echo, LoggerClient, WindowProxy, early: echo.say('early', undefined, NaN) })
`

let pages: Awaited<ReturnType<typeof startPages>>
let page: ShellWindow
/** Another site, as it may be shown inside a window of the app. */
let foreign: Server

beforeAll(async () => {
  foreign = createServer(({ url }, response) => {
    const said = {
      '/report': `parent.postMessage([typeof __shell, typeof pathHelper, typeof GLOBAL_VARS, typeof _sendMessage_], '*')`,
      '/port': `parent.postMessage('main_connect_brower_ipc', '*', [new MessageChannel().port1])`,
    }[url!]
    response.writeHead(200, { 'content-type': 'text/html' }).end(`<script>${said}</script>`)
  }).listen(0, '127.0.0.1')
  const contract: ChannelContract<{ say(...args: unknown[]): Promise<unknown[]> }> = {
    name: 'test-echo',
    commands: { say: 'invoke' },
  }
  serveChannel(contract, { say: (...args) => args })
  pages = await startPages(script)
  page = await pages.open('echo')
})
afterAll(async () => {
  foreign.close()
  await pages.end()
})

test('a page calls the desktop process, from its first line on and again after a reload', async () => {
  expect(
    await page.eval(`early.then(([text, nothing, number]) => [text, nothing === undefined, number !== number])`),
  ).toEqual(['early', true, true])
  await page.eval(`window.isOld = true`)
  await page.reload()
  await expect.poll(() => page.eval('window.isOld === undefined && window.echo !== undefined')).toBe(true)
  expect(await page.eval(`echo.say('again')`)).toEqual(['again'])
})

test('a page knows the machine and reaches its files', async () => {
  expect(await page.eval('[GLOBAL_VARS.hostName, GLOBAL_VARS.platform]')).toEqual([hostname(), process.platform])
  await writeFile(join(pages.folder, 'lesson.txt'), 'words')
  const folder = JSON.stringify(pages.folder)
  const file = { fileName: 'lesson.txt', fileSize: 5, filePath: join(pages.folder, 'lesson.txt') }
  expect(
    await page.eval(`pathHelper.getFileInfoByFilePath([pathHelper.join(${folder}, 'lesson.txt'), '/no']) `),
  ).toEqual([file])
  await expect(page.eval(`pathHelper.getDirAllFileInfo(${folder}, 1)`)).rejects.toThrow('maxCount error')
  await expect(page.eval(`__shell.sync('pathHelper', 'constructor')`)).rejects.toThrow('no file operation')
})

test('what a page logs stands in the log of the app', async () => {
  await page.eval(`LoggerClient.info('lesson', 'begins', { room: 7, self: window })`)
  await page.eval(`LoggerClient.warn('lesson', new Error('no chalk'))`)
  await page.eval(`document.body.append(document.createElement('iframe'))`)
  await page.eval(`try { frames[0].document.querySelector('[') } catch (error) { LoggerClient.error('lesson', error) }`)
  const log = () => readFile(join(pages.folder, 'profile/logs/app.log'), 'utf8')
  await expect.poll(log).toMatch(/\[info\] \(renderer\) lesson begins [^]*\[warn\] \(renderer\) lesson Error: no chalk/)
  await expect.poll(log).toMatch(/\[error\] \(renderer\) lesson SyntaxError: .*\n +at /)
})

const foreignAddress = () => `http://127.0.0.1:${(foreign.address() as AddressInfo).port}`

test('an embedded page of another site sees nothing of the bridge', async () => {
  const seen = page.eval(`new Promise((resolve) => {
    addEventListener('message', ({ data, source }) => source === window || resolve(data))
    document.body.append(Object.assign(document.createElement('iframe'), { src: '${foreignAddress()}/report' }))
  })`)
  expect(await seen).toEqual(['undefined', 'undefined', 'undefined', 'undefined'])
})

test('an embedded page cannot hand the page a port', async () => {
  await page.eval(`new Promise((resolve) => {
    const frame = document.createElement('iframe')
    frame.src = '${foreignAddress()}/port'
    addEventListener('message', () => resolve(), { once: true })
    document.body.append(frame)
  })`)
  expect(await page.eval(`echo.say('still here')`)).toEqual(['still here'])
})
