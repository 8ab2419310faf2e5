import { defaultSettings } from '@shared/settings'
import { FakeShell } from '@shell/testing/FakeShell'
import type { FakeWindow } from '@shell/testing/FakeWindow'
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

async function start() {
  const shell = new FakeShell()
  addPlatformRules(shell, {
    ...defaultSettings,
    platformDomains: ['school.example'],
    refererOrigin: 'https://school.example',
  })
  return { shell, page: ((await shell.open({ url: 'index.html' })) as FakeWindow).page }
}

test('requests to the platform carry its referer and the login that a page has set', async () => {
  const { shell, page } = await start()
  const rule = [...shell.requests.rules].find(({ urlPattern }) => urlPattern === '*://*.school.example/*')!
  const send = () =>
    rule.onRequest!({ url: 'https://api.school.example/', method: 'GET', headers: { cookie: 'own=1', accept: '*' } })
  expect(send()).toEqual({ headers: { cookie: 'own=1', accept: '*', referer: 'https://school.example' } })
  await page.invoke('proxyHelper-setToken', 'token=7')
  expect(send()).toMatchObject({ headers: { cookie: 'token=7' } })
})

test('the courseware pages reach their service through the app, at the first address given', async () => {
  const { shell, page } = await start()
  const service = await serve(async (request, response) => {
    response.writeHead(201, { 'x-service': 'courseware' })
    response.end(`${request.method} ${request.url} ${request.headers.referer} ${await text(request)}`)
  })
  await page.invoke('proxyHelper-setProxy', { '/orvu': { target: service } })
  await page.invoke('proxyHelper-setProxy', { '/orvu': { target: 'http://127.0.0.1:1' } })

  const app = await serve(shell.server.routes.get('/orvu') as RequestListener)
  const answer = await fetch(`${app}/orvu/api?cid=1`, { method: 'POST', body: 'slides' })
  expect([answer.status, answer.headers.get('x-service')]).toEqual([201, 'courseware'])
  expect(await answer.text()).toBe('POST /orvu/api?cid=1 https://school.example slides')
})

test('a service that is not there is answered for with 502', async () => {
  const { shell, page } = await start()
  await page.invoke('proxyHelper-setProxy', { '/orvu': { target: 'http://127.0.0.1:1' } })
  const app = await serve(shell.server.routes.get('/orvu') as RequestListener)
  expect((await fetch(`${app}/orvu/api`)).status).toBe(502)
})
