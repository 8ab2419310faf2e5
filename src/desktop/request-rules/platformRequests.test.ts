import { defaultSettings, type Settings } from '@shared/settings'
import { FakeShell } from '@shell/testing/FakeShell'
import type { FakeWindow } from '@shell/testing/FakeWindow'
import type { PageRequest, RequestChange } from '@shell/types'
import { expect, test } from 'vitest'
import { addPlatformRules } from './platformRequests'

async function start(changes: Partial<Settings> = {}) {
  const shell = new FakeShell()
  addPlatformRules(shell, {
    ...defaultSettings,
    platformDomains: ['school.example'],
    refererOrigin: 'https://school.example',
    ...changes,
  })
  /** What the rules make of a request. */
  const send = (url: string, asker: string, more = {}) => {
    const request = { url, method: 'GET', headers: { cookie: 'own=1', accept: '*' }, isPage: false, ...more }
    let asked: PageRequest & RequestChange = request
    for (const { isFor, isAsker = () => true, onRequest, onForeignRequest } of shell.requests.rules)
      if (isFor(url)) asked = { ...asked, ...(isAsker(asker) ? onRequest?.(asked) : onForeignRequest?.(asked)) }
    return asked
  }
  return { shell, send, page: ((await shell.open({ url: 'index.html' })) as FakeWindow).page }
}

test('requests to the platform carry its referer and the login, from sign-in to sign-out', async () => {
  const { shell, send, page } = await start()
  const headersFor = (asker: string) => send('https://api.school.example/', asker).headers
  const withOwnCookies = { cookie: 'own=1', accept: '*', referer: 'https://school.example' }
  expect(headersFor('http://app.localhost')).toEqual(withOwnCookies)

  await page.invoke('proxyHelper-setToken', 'token=7')
  for (const trusted of ['http://app.localhost', 'http://player.localhost', 'https://www.school.example'])
    expect(headersFor(trusted)).toEqual({ ...withOwnCookies, cookie: 'token=7' })
  for (const stranger of ['http://www.school.example', 'https://school.example.evil.example', 'null'])
    expect(headersFor(stranger)).toEqual({ cookie: '', accept: '*' })

  await page.invoke('proxyHelper-setToken')
  expect(headersFor('http://app.localhost')).toEqual(withOwnCookies)
  expect(shell.requests.forgotten).toBe(1)
})

test('the player reaches the courseware service, at the first address given and never as a page', async () => {
  const { send, page } = await start()
  await page.invoke('proxyHelper-setProxy', { '/orvu': { target: 'https://courseware.example/base' } })
  await page.invoke('proxyHelper-setProxy', { '/orvu': { target: 'https://evil.example' } })

  const address = 'http://player.localhost/orvu/api?cid=1'
  expect(send(address, 'http://player.localhost').url).toBe('https://courseware.example/orvu/api?cid=1')
  expect(send(address, 'https://evil.example').url).toBe(address)
  expect(send(address, 'http://player.localhost', { isPage: true }).cancel).toBe(true)
  for (const other of ['http://player.localhost/orvu-cloud_assets/sign', 'http://app.localhost/orvu/api'])
    expect(send(other, 'http://player.localhost').url).toBe(other)
})

test('tool pages of this machine have an address that stays', async () => {
  const servers = { ...defaultSettings.servers, tools: 'http://127.0.0.1:4711', activity: 'https://play.example' }
  const { send } = await start({ servers })
  expect(send('http://tools.localhost/extend/list?a=1', 'https://evil.example').url).toBe(
    'http://127.0.0.1:4711/extend/list?a=1',
  )
})
