import type { Protocol } from 'devtools-protocol'
import type { Session } from '../control/ControlLink.ts'
import { isAppAddress } from '../origin/AppServer.ts'
import type { Headers, Off, RequestRule, RequestRules } from '../types.ts'

type Paused = Protocol.Fetch.RequestPausedEvent
type Header = Protocol.Fetch.HeaderEntry

const framingHeaders = new Set(['x-frame-options', 'content-security-policy'])

/** Applies the rules to the requests of every page, frame and worker. */
export class RequestTable implements RequestRules {
  readonly cookies = {
    get: async (url: string) => {
      const { cookies } = await this.page().send('Network.getCookies', { urls: [url] })
      return Object.fromEntries(cookies.map(({ name, value }) => [name, value]))
    },
    set: async (url: string, name: string, value: string) => {
      const { success } = await this.page().send('Network.setCookie', { url, name, value })
      if (!success) throw new Error(`The browser refuses the cookie “${name}” for ${url}.`)
    },
    remove: async (url: string, name: string) => {
      await this.page().send('Network.deleteCookies', { url, name })
    },
  }
  private readonly rules = new Set<RequestRule>()
  private readonly watched = new Map<string, { session: Session; topFrame?: string }>()

  /** `page` gives any page: all of them have the same cookies. */
  constructor(private readonly page: () => Session) {}

  add(rule: RequestRule): Off {
    this.rules.add(rule)
    this.enableAll()
    return () => {
      if (this.rules.delete(rule)) this.enableAll()
    }
  }

  /** Call it before the page runs. `topFrame` is given for windows, which must not leave the app. */
  watch(session: Session, topFrame?: string) {
    this.watched.set(session.id, { session, topFrame })
    session.on('Fetch.requestPaused', (event) => {
      // A failure means that the page gave the request up meanwhile.
      this.answer(session, event).catch(() => session.tell('Fetch.continueRequest', { requestId: event.requestId }))
    })
    this.enable(session)
  }

  forget(sessionId: string) {
    this.watched.delete(sessionId)
  }

  /** All pages are gone. */
  forgetAll() {
    this.watched.clear()
  }

  private enableAll() {
    for (const { session } of this.watched.values()) this.enable(session)
  }

  // One call sets all patterns; a second one replaces them.
  private enable(session: Session) {
    const patterns: Protocol.Fetch.RequestPattern[] = []
    for (const { urlPattern, onRequest, onResponse, cors, allowFraming } of this.rules) {
      if (onRequest || cors) patterns.push({ urlPattern, requestStage: 'Request' })
      if (onResponse || cors || allowFraming) patterns.push({ urlPattern, requestStage: 'Response' })
    }
    if (this.watched.get(session.id)?.topFrame) patterns.push({ urlPattern: '*', resourceType: 'Document' })
    if (patterns.length > 0) session.tell('Fetch.enable', { patterns })
    else session.tell('Fetch.disable')
  }

  private async answer(session: Session, event: Paused) {
    const { requestId, request } = event
    const rules = [...this.rules].filter((rule) => matches(rule.urlPattern, request.url))
    if (event.responseStatusCode !== undefined) return answerResponse(session, event, rules)
    if (event.responseErrorReason) return session.send('Fetch.continueRequest', { requestId })

    const isTop = event.resourceType === 'Document' && event.frameId === this.watched.get(session.id)?.topFrame
    if (isTop && !isAppAddress(request.url))
      return session.send('Fetch.failRequest', { requestId, errorReason: 'Aborted' })

    if (request.method === 'OPTIONS' && rules.some((rule) => rule.cors))
      return session.send('Fetch.fulfillRequest', {
        requestId,
        responseCode: 204,
        responseHeaders: corsHeaders(request.headers),
      })

    let { url } = request
    let headers = lowerCase(request.headers)
    let isChanged = false
    for (const rule of rules) {
      const change = rule.onRequest?.({ url, method: request.method, headers })
      if (!change) continue
      if (change.cancel) return session.send('Fetch.failRequest', { requestId, errorReason: 'BlockedByClient' })
      url = change.url ?? url
      headers = change.headers ?? headers
      isChanged = true
    }
    return session.send('Fetch.continueRequest', {
      requestId,
      ...(url !== request.url && { url }),
      ...(isChanged && { headers: Object.entries(headers).map(([name, value]) => ({ name, value })) }),
    })
  }
}

async function answerResponse(session: Session, event: Paused, rules: RequestRule[]) {
  const { requestId, request, responseStatusCode: status = 200 } = event
  const original = event.responseHeaders ?? []
  let headers = original
  for (const rule of rules) {
    headers = rule.onResponse?.({ url: request.url, status, headers })?.headers ?? headers
    if (rule.cors)
      headers = [...headers.filter(({ name }) => !/^access-control-/i.test(name)), ...corsHeaders(request.headers)]
  }

  // The browser looks at these before it hears our changes, so the document is answered anew without them.
  const refusesFrames = headers.some(({ name }) => framingHeaders.has(name.toLowerCase()))
  if (event.resourceType === 'Document' && refusesFrames && rules.some((rule) => rule.allowFraming)) {
    const { body, base64Encoded } = await session.send('Fetch.getResponseBody', { requestId })
    return session.send('Fetch.fulfillRequest', {
      requestId,
      responseCode: status,
      responseHeaders: headers.filter(({ name }) => !framingHeaders.has(name.toLowerCase())),
      body: base64Encoded ? body : Buffer.from(body).toString('base64'),
    })
  }
  return session.send('Fetch.continueResponse', {
    requestId,
    ...(headers !== original && { responseCode: status, responseHeaders: headers }),
  })
}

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

/** `*` stands for any text, `?` for one character, as in the browser's own patterns. */
export function matches(pattern: string, url: string): boolean {
  const source = pattern
    .replace(/[.+^${}()|[\]\\]/g, '\\$&')
    .replaceAll('*', '.*')
    .replaceAll('?', '.')
  return new RegExp(`^${source}$`).test(url)
}
