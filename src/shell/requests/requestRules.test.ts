import { createServer, type IncomingMessage, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startShell } from '../testing/startShell.ts'
import type { Shell, ShellWindow } from '../types.ts'

let shell: Shell
let window: ShellWindow
let cloud: Server
let address: string
const asked: IncomingMessage[] = []
let end: () => Promise<void>

beforeAll(async () => {
  cloud = createServer((request, response) => {
    asked.push(request)
    response.setHeader('Set-Cookie', 'login=7; HttpOnly')
    response.setHeader('X-Frame-Options', 'DENY')
    response.setHeader('Content-Type', 'text/html')
    response.end(`<script>parent.postMessage('shown', '*')</script>${request.url}`)
  }).listen(0)
  address = `http://127.0.0.1:${(cloud.address() as AddressInfo).port}`
  ;({ shell, end } = await startShell({ 'index.html': '<!doctype html><body>' }))
  window = await shell.open({ url: 'index.html' })
  await new Promise<void>((resolve) => window.on('load-finished', resolve))
})
afterAll(async () => {
  await end()
  cloud.close()
})

const fetchText = (url: string) =>
  window.eval(`fetch('${url}', { method: 'POST', credentials: 'include', headers: { 'x-own': '1' } })
    .then((response) => response.text(), () => 'blocked')`)

test('pages reach the cloud with its headers and cookies once a rule allows it', async () => {
  expect(await fetchText(`${address}/a`)).toBe('blocked')

  const off = shell.requests.add({
    urlPattern: `${address}/*`,
    cors: true,
    onRequest: ({ url, headers }) => ({
      url: url.replace('/old', '/new'),
      headers: { ...headers, referer: 'https://school.example/' },
    }),
  })
  expect(await fetchText(`${address}/old`)).toContain('/new')
  expect(asked.at(-1)?.headers).toMatchObject({ referer: 'https://school.example/', 'x-own': '1' })

  await shell.requests.cookies.set(address, 'login', '8')
  expect(await shell.requests.cookies.get(address)).toEqual({ login: '8' })

  off()
  expect(await fetchText(`${address}/c`)).toBe('blocked')
})

test('a page that refuses frames is shown in one where a rule allows it', async () => {
  const off = shell.requests.add({ urlPattern: `${address}/lesson*`, allowFraming: true })
  const shown = await window.eval(`new Promise((resolve) => {
    addEventListener('message', ({ data }) => resolve(data), { once: true })
    document.body.append(Object.assign(document.createElement('iframe'), { src: '${address}/lesson' }))
  })`)
  expect(shown).toBe('shown')
  off()
})
