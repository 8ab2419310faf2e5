import { expect, test } from 'vitest'
import type { Session } from '../control/ControlLink.ts'
import { appOrigin } from '../origin/AppServer.ts'
import { RequestTable } from './RequestTable.ts'

const cloud = 'http://cloud.example'
const stranger = 'http://stranger.example'

/** A window with a frame, and a cloud that only pages of the app and its own may ask with a login. */
function openFrame() {
  const listeners = new Map<string, ((event: unknown) => void)[]>()
  const sent = new Map<unknown, any>()
  const answer = async (_command: string, params: any = {}) => void sent.set(params.requestId, params)
  const session = {
    id: 'window',
    on: (event: string, listener: (event: unknown) => void) =>
      listeners.set(event, [...(listeners.get(event) ?? []), listener]),
    send: answer,
    tell: answer,
  } as unknown as Session
  const table = new RequestTable(
    () => session,
    () => [],
  )
  table.add({
    urlPatterns: [`${cloud}/*`],
    isFor: (url) => url.startsWith(cloud),
    isAsker: (origin) => origin === appOrigin || origin === cloud,
    onRequest: ({ headers }) => ({ headers: { ...headers, cookie: 'login' } }),
  })
  table.watch(session, 'top')

  const tell = (event: string, params: object) => listeners.get(event)?.forEach((listener) => listener(params))
  tell('Page.frameAttached', { frameId: 'frame', parentFrameId: 'top' })
  let asked = 0
  const pause = (resourceType: string, url: string, response = {}, headers = {}) => {
    const requestId = `request-${++asked}`
    const request = { url, method: 'GET', headers }
    tell('Fetch.requestPaused', { requestId, frameId: 'frame', resourceType, request, ...response })
    return sent.get(requestId)
  }
  return {
    tell,
    /** As far as the browser is about to show the page. */
    lead(url: string) {
      if (pause('Document', url).interceptResponse) pause('Document', url, { responseStatusCode: 200 })
    },
    /** A request that names the page it comes from, or nobody. */
    hasLogin: (referer?: string) =>
      JSON.stringify(pause('Image', `${cloud}/picture`, {}, referer && { Referer: `${referer}/` })).includes('login'),
  }
}

test('a page that asks before the browser has told of it gets no login of the page before', () => {
  const { tell, lead, hasLogin } = openFrame()
  expect(hasLogin()).toBe(true)
  lead(`${stranger}/page`)
  expect(hasLogin()).toBe(false)

  const other = openFrame()
  other.tell('Page.frameNavigated', { frame: { id: 'frame', url: `${cloud}/page` } })
  other.lead(`${stranger}/page`)
  expect(other.hasLogin()).toBe(false)
  tell('Page.frameNavigated', { frame: { id: 'frame', url: `${stranger}/page` } })
  tell('Page.frameStoppedLoading', { frameId: 'frame' })
  expect(hasLogin()).toBe(false)
})

test('a page that asks before the browser has told of it gets its login, whatever page was there before', () => {
  const { tell, lead, hasLogin } = openFrame()
  tell('Page.frameNavigated', { frame: { id: 'frame', url: `${stranger}/page` } })
  lead(`${cloud}/page`)
  expect([undefined, stranger, cloud].map(hasLogin)).toEqual([false, false, true])
})

test('a page that asks after it has gone gets no login of the page that follows it', () => {
  const { tell, hasLogin } = openFrame()
  // Pages that are trusted lead on at once, also to another site.
  for (const site of [stranger, appOrigin, cloud, cloud])
    tell('Page.frameNavigated', { frame: { id: 'frame', url: `${site}/page` } })
  tell('Page.frameStoppedLoading', { frameId: 'frame' })
  expect([undefined, stranger, cloud].map(hasLogin)).toEqual([false, false, true])
})

test('a page keeps its login when a link from it leads to a download', () => {
  const { tell, lead, hasLogin } = openFrame()
  tell('Page.frameNavigated', { frame: { id: 'frame', url: `${cloud}/page` } })
  lead(`${stranger}/download`)
  expect(hasLogin(cloud), 'while the page itself still loads').toBe(true)
  tell('Page.frameStoppedLoading', { frameId: 'frame' })
  expect(hasLogin()).toBe(true)
})
