import type { Protocol } from 'devtools-protocol'
import { setTimeout as wait } from 'node:timers/promises'
import type { Session } from '../control/ControlLink.ts'
import { appOrigin, isAppAddress } from '../origin/AppServer.ts'
import type { Headers, Off, RequestRule, RequestRules } from '../types.ts'
import { FrameOrigins, originOf } from './FrameOrigins.ts'

type Paused = Protocol.Fetch.RequestPausedEvent
type Header = Protocol.Fetch.HeaderEntry
type Pattern = Protocol.Fetch.RequestPattern

interface Watched {
  session: Session
  /** Given for windows, which must not leave the app. */
  topFrame?: string
  /** An embedded page from a host of this app. */
  isOurs?: boolean
}

const passwordTypes = ['Document', 'Media'] as const

const closedWithinMs = 5000

/** For redirects, which follow at once. */
const rememberedRequests = 1000

/** Applies the rules to the requests of every page, frame and worker. */
export class RequestTable implements RequestRules {
  private readonly rules = new Set<RequestRule>()
  private readonly watched = new Map<string, Watched>()
  private readonly frames = new FrameOrigins()
  /** The servers that a request has been sent to so far, by its id. */
  private readonly ways = new Map<string, string[]>()

  /** `page` gives any page: all of them have the same cookies. Those of the shell itself are always there. */
  constructor(
    private readonly page: () => Session,
    private readonly ownCookies: () => Protocol.Network.CookieParam[],
  ) {}

  add(rule: RequestRule): Off {
    this.rules.add(rule)
    this.enableAll()
    return () => {
      if (this.rules.delete(rule)) this.enableAll()
    }
  }

  async forgetUser(sites: string[]) {
    const all = new Set([...sites, ...this.frames.sites])
    const areOpen = this.frames.show(all)
    await this.clearSites(all)
    if (!areOpen) return
    // Pages go on storing until the app has closed their windows, and what they have sent arrives a little later.
    const end = Date.now() + closedWithinMs
    do await wait(100)
    while (this.frames.show(all) && Date.now() < end)
    await this.clearSites(all)
  }

  private async clearSites(sites: Iterable<string>) {
    await this.page().send('Network.clearBrowserCookies')
    await this.setOwnCookies()
    // What a site stores in a frame, the browser keeps apart from what it stores in a window.
    const clear = (site: string) =>
      this.page().send('Storage.clearDataForStorageKey', { storageKey: `${site}/^0${appOrigin}`, storageTypes: 'all' })
    await Promise.all([...sites].map(clear))
  }

  async setOwnCookies() {
    await this.page().send('Network.setCookies', { cookies: this.ownCookies() })
  }

  /** Call it before the page runs. `topFrame` is given for windows, which must not leave the app. */
  watch(session: Session, topFrame?: string) {
    const watched: Watched = { session, topFrame }
    this.watched.set(session.id, watched)
    if (topFrame) this.frames.addWindow(topFrame)
    this.frames.watch(session)
    session.on('Fetch.requestPaused', (event) => {
      // Mostly the page has given the request up meanwhile. One that can't be changed as it should doesn't go out.
      this.answer(session, event).catch(() => session.tell('Fetch.failRequest', giveUp(event)))
    })
    session.on('Fetch.authRequired', ({ requestId, authChallenge: { source } }) => {
      // The browser would ask for a name and a password in front of the app, and tell them to whoever has a film in a
      // courseware. Only the network's own proxy may ask.
      const response = source === 'Proxy' ? 'Default' : 'CancelAuth'
      session.tell('Fetch.continueWithAuth', { requestId, authChallengeResponse: { response } })
    })
    session.on('Page.frameNavigated', ({ frame: { url } }) => {
      const isOurs = this.ownCookies().some((cookie) => cookie.url === `${originOf(url)}/`)
      if (topFrame || url.startsWith('about:') || isOurs === Boolean(watched.isOurs)) return
      watched.isOurs = isOurs
      this.enable(session)
    })
    this.enable(session)
  }

  forget(sessionId: string) {
    const topFrame = this.watched.get(sessionId)?.topFrame
    if (topFrame) this.frames.remove(topFrame)
    this.watched.delete(sessionId)
  }

  /** All pages are gone. */
  forgetAll() {
    this.watched.clear()
    this.frames.clear()
  }

  private enableAll() {
    for (const { session } of this.watched.values()) this.enable(session)
  }

  // One call sets all patterns; a second one replaces them.
  private enable(session: Session) {
    const { topFrame, isOurs } = this.watched.get(session.id) ?? {}
    const patterns: Pattern[] = [...this.rules].flatMap(({ urlPatterns }) =>
      urlPatterns.map((urlPattern) => ({ urlPattern })),
    )
    // Our own pages load nothing else from strangers that the browser would ask a password for. What they send is spared
    // the way through this process, which takes long for large bodies.
    if (topFrame || isOurs) patterns.push(...passwordTypes.map((resourceType) => ({ urlPattern: '*', resourceType })))
    else patterns.push({ urlPattern: '*' })
    session.tell('Fetch.enable', { patterns, handleAuthRequests: true })
  }

  private async answer(session: Session, event: Paused): Promise<unknown> {
    const { requestId, request } = event
    if (event.responseErrorReason) return session.send('Fetch.continueRequest', { requestId })
    const isPage = event.resourceType === 'Document'
    const isTop = isPage && event.frameId === this.watched.get(session.id)?.topFrame
    const isFramed = isPage && !isTop
    if (event.responseStatusCode !== undefined) {
      if (!isFramed) return session.send('Fetch.continueResponse', openedAnswer(event))
      this.frames.expect(event.frameId, request.url)
      return session.send('Fetch.continueResponse', { requestId })
    }

    const rules = [...this.rules].filter((rule) => rule.isFor(request.url))
    const askers = this.askersOf(event)
    const trusts = ({ isAsker }: RequestRule) => !isAsker || (askers?.every((origin) => isAsker(origin)) ?? false)
    const isOpened = rules.some((rule) => rule.cors && trusts(rule))

    if (isTop && !isAppAddress(request.url))
      return session.send('Fetch.failRequest', { requestId, errorReason: 'Aborted' })

    if (request.method === 'OPTIONS' && isOpened)
      return session.send('Fetch.fulfillRequest', {
        requestId,
        responseCode: 204,
        responseHeaders: corsHeaders(request.headers),
      })

    let { url } = request
    let headers = lowerCase(request.headers)
    let isChanged = false
    for (const rule of rules) {
      const asked = { url, method: request.method, headers }
      const change = trusts(rule) ? rule.onRequest?.(asked) : rule.onForeignRequest?.(asked)
      if (!change) continue
      if (change.cancel) return session.send('Fetch.failRequest', { requestId, errorReason: 'BlockedByClient' })
      url = change.url ?? url
      headers = change.headers ?? headers
      isChanged = true
    }
    return session.send('Fetch.continueRequest', {
      requestId,
      // Only those that name their origin are kept from reading the answer.
      interceptResponse: isFramed || (isOpened && headers.origin !== undefined),
      ...(url !== request.url && { url }),
      ...(isChanged && { headers: Object.entries(headers).map(([name, value]) => ({ name, value })) }),
    })
  }

  /**
   * The origins of everybody who has a hand in the request: the page, all pages around it, and the servers that have
   * redirected it. Nothing when the page isn't known.
   */
  private askersOf(event: Paused): string[] | undefined {
    const frame = this.frames.find(event.frameId)
    const redirectors = this.redirectorsOf(event)
    if (!frame) return undefined
    const { origin, referer } = lowerCase(event.request.headers)
    // After a redirect the header no longer names the page.
    const sender = redirectors.length === 0 ? origin : undefined
    // A page may keep its name back, but can't give another's.
    const named = sender ?? (referer ? originOf(referer) : undefined)
    // A frame is led to its next page by the one that it shows or by one around it. That page may ask for things before the
    // browser has told of it.
    const page = ((event.resourceType === 'Document' || named === frame.next) && named) || frame.page
    const beside = [...frame.before, frame.next].filter((each) => named === undefined || each === named)
    return [page, sender, ...beside, ...frame.around, ...redirectors].filter((each) => each !== undefined)
  }

  private redirectorsOf({ requestId, redirectedRequestId, request }: Paused): string[] {
    // A server that no rule is about wasn't seen.
    const redirectors = redirectedRequestId ? (this.ways.get(redirectedRequestId) ?? ['null']) : []
    this.ways.set(requestId, [...redirectors, originOf(request.url)])
    if (this.ways.size > rememberedRequests) this.ways.delete(this.ways.keys().next().value!)
    return redirectors
  }
}

const giveUp = ({ requestId }: Paused) => ({ requestId, errorReason: 'Failed' as const })

const openedAnswer = ({ requestId, request, responseHeaders = [], responseStatusCode }: Paused) => ({
  requestId,
  responseCode: responseStatusCode,
  responseHeaders: [
    ...responseHeaders.filter(({ name }) => !/^access-control-/i.test(name)),
    ...corsHeaders(request.headers),
  ],
})

function corsHeaders(requestHeaders: Headers): Header[] {
  const asked = lowerCase(requestHeaders)
  return Object.entries({
    'Access-Control-Allow-Origin': asked.origin ?? '*',
    'Access-Control-Allow-Credentials': 'true',
    'Access-Control-Allow-Methods': 'GET, HEAD, POST, PUT, PATCH, DELETE, OPTIONS',
    'Access-Control-Allow-Headers': asked['access-control-request-headers'] ?? '*',
    'Access-Control-Expose-Headers': '*',
  }).map(([name, value]) => ({ name, value }))
}

const lowerCase = (headers: Headers): Headers =>
  Object.fromEntries(Object.entries(headers).map(([name, value]) => [name.toLowerCase(), value]))
