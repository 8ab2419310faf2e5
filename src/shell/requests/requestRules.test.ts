import { createServer, type IncomingMessage, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { startShell } from '../testing/startShell.ts'
import type { Shell, ShellWindow } from '../types.ts'

let shell: Shell
let window: ShellWindow
let cloud: Server
let stranger: Server
let cloudAddress: string
let strangersAddress: string
const asked: IncomingMessage[] = []
let end: () => Promise<void>

/** Each in a document of its own: `/page?SCRIPT` runs the script, `/to?ADDRESS` leads on. */
function answerAsked(request: IncomingMessage, response: import('node:http').ServerResponse) {
  const [path, query = ''] = request.url!.split('?')
  if (path === '/to') return response.writeHead(302, { Location: decodeURIComponent(query) }).end()
  response.setHeader('Content-Type', 'text/html')
  response.end(path === '/page' ? `<!doctype html><body><script>${decodeURIComponent(query)}</script>` : request.url)
}

const listen = async (server: Server, host: string) => {
  await new Promise<void>((resolve) => server.listen(0, host, resolve))
  return `http://${host}:${(server.address() as AddressInfo).port}`
}

beforeAll(async () => {
  cloud = createServer((request, response) => {
    asked.push(request)
    response.setHeader('Set-Cookie', 'own=1')
    answerAsked(request, response)
  })
  stranger = createServer(answerAsked)
  // Addresses that differ in a number are different sites.
  cloudAddress = await listen(cloud, '127.0.0.2')
  strangersAddress = await listen(stranger, '127.0.0.3')
  ;({ shell, end } = await startShell({ 'index.html': '<!doctype html><body>' }))
  window = await shell.open({ url: 'index.html' })
  await new Promise<void>((resolve) => window.on('load-finished', resolve))
})
afterAll(async () => {
  await end()
  cloud.close()
  stranger.close()
})
beforeEach(() => void asked.splice(0))

const addCloudRule = () =>
  shell.requests.add({
    urlPatterns: [`${cloudAddress}/*`],
    isFor: (url) => new URL(url).origin === cloudAddress,
    isAsker: (origin) => origin === shell.server.origin || origin === cloudAddress,
    cors: true,
    onRequest: ({ url, headers }) => ({ url: url.replace('/old', '/new'), headers: { ...headers, cookie: 'login=7' } }),
    onForeignRequest: ({ headers }) => ({ headers: { ...headers, cookie: '' } }),
  })

const fetchText = (url: string) =>
  `fetch('${url}', { method: 'POST', credentials: 'include', headers: { 'x-own': '1' } })
    .then((response) => response.text(), () => 'blocked')`
const pageWith = (address: string, script: string) => `${address}/page?${encodeURIComponent(script)}`
const show = (address: string) =>
  window.eval(`new Promise((resolve) => {
    const [beside, frame] = ['iframe', 'iframe'].map((tag) => document.createElement(tag))
    addEventListener('message', ({ data }) => resolve(data), { once: true })
    beside.src = '${strangersAddress}/page'
    beside.onload = () => (beside.onload = undefined, frame.src = ${JSON.stringify(address)}, document.body.append(frame))
    document.body.replaceChildren(beside)
  })`)

test('pages of the app reach the cloud, and the cloud’s own pages too, once a rule allows it', async () => {
  expect(await window.eval(fetchText(`${cloudAddress}/a`))).toBe('blocked')

  const off = addCloudRule()
  asked.splice(0)
  expect(await window.eval(fetchText(`${cloudAddress}/old`))).toBe('/new')
  expect(asked.at(-1)?.headers).toMatchObject({ cookie: 'login=7', 'x-own': '1' })
  const ask = `${fetchText('/inner')}.then((text) => parent.postMessage(text, '*'))`
  expect(await show(`${cloudAddress}/to?${encodeURIComponent(pageWith(cloudAddress, ask))}`)).toBe('/inner')
  expect(asked.map(({ headers }) => headers.cookie)).toEqual(asked.map(() => 'login=7'))

  off()
  expect(await window.eval(fetchText(`${cloudAddress}/c`))).toBe('blocked')
})

test('a redirect between the cloud and a foreign server carries no login, in either direction', async () => {
  const off = addCloudRule()
  const heard: unknown[] = []
  const hear = ({ url, headers }: IncomingMessage) => heard.push(url!.startsWith('/to') ? undefined : headers.cookie)
  for (const server of [cloud, stranger]) server.on('request', hear)
  for (const [first, next] of [
    [strangersAddress, cloudAddress],
    [cloudAddress, strangersAddress],
  ])
    await window.eval(`new Promise((resolve) => {
      const picture = new Image()
      picture.onerror = resolve
      picture.src = '${first}/to?${encodeURIComponent(`${next}/delete`)}'
    })`)
  expect(heard.map((cookie) => cookie ?? '')).toEqual(['', '', '', ''])
  for (const server of [cloud, stranger]) server.off('request', hear)
  off()
})

// Runs in a foreign page that stands in the app. `ask` loads a picture that doesn't tell who wants it.
const waysToTheLogin = {
  'a picture without referrer': `ask(document, CLOUD + '/picture')`,
  'an answer to read': `fetch(CLOUD + '/read', { credentials: 'include' }).then((r) => r.text(), () => 'blocked')`,
  'a page of the cloud inside': `frame(document, CLOUD + '/page?')`,
  'a blank page inside': `frame(document, 'about:blank').then((inner) => ask(inner.document, CLOUD + '/blank'))`,
  'the emptied frame beside it': `new Promise((resolve) => {
    const beside = parent.frames[0]
    beside.location = 'about:blank'
    const wait = () => beside.location.href === 'about:blank' ? resolve(beside.document) : setTimeout(wait, 10)
    wait()
  }).then((page) => ask(page, CLOUD + '/emptied'))`,
  'leaving for the cloud': `new Promise(() => (location.href = CLOUD + '/page?parent.postMessage("left","*")'))`,
  'its last words': `lastWords(window)`,
  'the last words of a frame inside': `new Promise((resolve) => {
    const inner = Object.assign(document.createElement('iframe'), { srcdoc: '<p>' })
    inner.onload = () => resolve(lastWords(inner.contentWindow))
    document.body.append(inner)
  })`,
}

for (const [way, script] of Object.entries(waysToTheLogin)) {
  test(`a foreign page doesn’t get the login by ${way}`, async () => {
    const off = addCloudRule()
    // Leaves a cookie of its own, which the browser would send along.
    await window.eval(fetchText(`${cloudAddress}/before`))
    asked.splice(0)
    const said = await show(
      pageWith(
        strangersAddress,
        `const CLOUD = '${cloudAddress}'
        const ask = (page, src) => new Promise((resolve) => {
          const picture = Object.assign(page.createElement('img'), { referrerPolicy: 'no-referrer', src })
          picture.onload = picture.onerror = () => resolve('asked')
          page.body.append(picture)
        })
        const frame = (page, src) => new Promise((resolve) => {
          const inner = Object.assign(page.createElement('iframe'), { src })
          inner.onload = () => resolve(inner.contentWindow)
          page.body.append(inner)
        })
        const lastWords = (window) => new Promise(() => {
          const options = { mode: 'no-cors', keepalive: true, referrerPolicy: 'no-referrer' }
          window.onpagehide = () => window.fetch(CLOUD + '/last', options)
          location.href = CLOUD + '/page?setTimeout(()=>parent.postMessage("left","*"),300)'
        })
        Promise.resolve(${script}).then((said) => parent.postMessage(String(typeof said === 'string' ? said : 'done'), '*'))`,
      ),
    )
    expect(asked.length).toBeGreaterThan(0)
    expect(asked.map(({ headers }) => headers.cookie ?? '')).toEqual(asked.map(() => ''))
    if (way === 'an answer to read') expect(said).toBe('blocked')
    off()
  })
}

test('an address that only the browser can read fails by itself', async () => {
  const off = addCloudRule()
  const ask = `${fetchText('http://xn--a/')}.then((text) => parent.postMessage(text, '*'))`
  expect(await show(pageWith(strangersAddress, ask))).toBe('blocked')
  off()
})

test('sites forget their user, and the app keeps what it stores', async () => {
  const visit = () =>
    show(
      pageWith(
        cloudAddress,
        `const known = String(localStorage.login)
        const store = () => (localStorage.login = 7)
        store()
        setInterval(store, 5)
        parent.postMessage(known, '*')`,
      ),
    )
  await window.eval(`void (localStorage.login = 'own')`)
  expect([await visit(), await visit()]).toEqual(['undefined', '7'])
  const forgotten = shell.requests.forgetUser([])
  await window.eval(`new Promise((resolve) => setTimeout(resolve, 300)).then(() => document.body.replaceChildren())`)
  await forgotten
  expect(await visit()).toBe('undefined')
  expect(await window.eval('localStorage.login')).toBe('own')
})
