import { defaultSettings, type Settings } from '@shared/settings'
import { FakeShell } from '@shell/testing/FakeShell'
import type { FakeWindow } from '@shell/testing/FakeWindow'
import type { PageRequest, RequestChange } from '@shell/types'
import { once } from 'node:events'
import { createServer, type RequestListener } from 'node:http'
import type { AddressInfo } from 'node:net'
import { text } from 'node:stream/consumers'
import { expect, onTestFinished, test } from 'vitest'
import { addPlatformRules } from './platformRequests'

async function serve(answer: RequestListener) {
  const server = createServer(answer).listen(0, '127.0.0.1')
  onTestFinished(() => void server.close())
  await once(server, 'listening')
  return `http://127.0.0.1:${(server.address() as AddressInfo).port}`
}

async function start(changes: Partial<Settings> = {}) {
  const shell = new FakeShell()
  addPlatformRules(shell, {
    ...defaultSettings,
    platformDomains: ['school.example'],
    refererOrigin: 'https://school.example',
    ...changes,
  })
  /** What the rules make of a request. */
  const send = (url: string, asker: string) => {
    const request = { url, method: 'GET', headers: { cookie: 'own=1', accept: '*' }, isPage: false }
    let asked: PageRequest & RequestChange = request
    for (const { isFor, isAsker = () => true, onRequest, onForeignRequest } of shell.requests.rules)
      if (isFor(url)) asked = { ...asked, ...(isAsker(asker) ? onRequest?.(asked) : onForeignRequest?.(asked)) }
    return asked
  }
  return { shell, send, page: ((await shell.open({ url: 'index.html' })) as FakeWindow).page }
}

test('requests to the platform carry its referer and the login, from sign-in to sign-out', async () => {
  const servers = { ...defaultSettings.servers, cloudStore: 'https://files.school.example' }
  const { shell, send, page } = await start({ servers })
  const headersFor = (asker: string) => send('https://api.school.example/', asker).headers
  const withOwnCookies = { cookie: 'own=1', accept: '*', referer: 'https://school.example' }
  expect(headersFor('http://app.localhost')).toEqual(withOwnCookies)

  await page.invoke('proxyHelper-setToken', 'token=7')
  for (const trusted of ['http://app.localhost', 'http://player.localhost', 'https://www.school.example'])
    expect(headersFor(trusted)).toEqual({ ...withOwnCookies, cookie: 'token=7' })
  // Anybody may have put a page among the files.
  for (const stranger of [
    'https://files.school.example',
    'http://www.school.example',
    'https://school.example.evil.example',
    'null',
  ])
    expect(headersFor(stranger)).toEqual({ cookie: '', accept: '*' })
  for (const elsewhere of ['https://evil.example/api.school.example/1.png', 'http://api.school.example/1.png'])
    expect(send(elsewhere, 'http://app.localhost').headers).toEqual({ cookie: 'own=1', accept: '*' })

  await page.invoke('proxyHelper-setToken')
  expect(headersFor('http://app.localhost')).toEqual(withOwnCookies)
  expect(shell.requests.forgotten).toBe(1)
})

test('the player’s requests go on to the first address given, with the login and nobody’s own cookies', async () => {
  const { shell, page } = await start()
  const service = await serve(async (request, response) => {
    response.writeHead(201, { 'x-service': 'courseware', 'set-cookie': 'own=1' })
    response.end(`${request.url} ${request.headers.cookie} ${await text(request)}`)
  })
  await page.invoke('proxyHelper-setToken', 'token=7')
  await page.invoke('proxyHelper-setProxy', { '/orvu': { target: service } })
  await page.invoke('proxyHelper-setProxy', { '/orvu': { target: 'http://127.0.0.1:1' } })

  const player = await serve(shell.server.routes.get('http://player.localhost/orvu') as RequestListener)
  const ask = (path: string) => fetch(player + path, { method: 'POST', body: 'slides', headers: { cookie: 'page=1' } })
  const answer = await ask('/orvu/api?cid=1')
  expect([answer.status, answer.headers.get('x-service'), answer.headers.get('set-cookie')]).toEqual([
    201,
    'courseware',
    null,
  ])
  expect(await answer.text()).toBe('/orvu/api?cid=1 token=7 slides')
  // Two slashes name no other server.
  expect(await (await ask('//127.0.0.1:1/orvu')).text()).toBe('//127.0.0.1:1/orvu token=7 slides')
})

test('a service that is not there is answered for with 502', async () => {
  const { shell, page } = await start()
  await page.invoke('proxyHelper-setProxy', { '/orvu': { target: 'http://127.0.0.1:1' } })
  const player = await serve(shell.server.routes.get('http://player.localhost/orvu') as RequestListener)
  expect((await fetch(`${player}/orvu/api`)).status).toBe(502)
})

test('tool pages of this machine have an address that stays', async () => {
  const servers = { ...defaultSettings.servers, tools: 'http://127.0.0.1:4711', activity: 'https://play.example' }
  const { send } = await start({ servers })
  expect(send('http://tools.localhost/extend/list?a=1', 'https://evil.example').url).toBe(
    'http://127.0.0.1:4711/extend/list?a=1',
  )
})
