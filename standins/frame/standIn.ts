import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http'
import type { AddressInfo, Socket } from 'node:net'
import type { Duplex } from 'node:stream'
import { WebSocketServer, type WebSocket } from 'ws'
import type { Control, PlannedAnswer } from './control'
import { type Call, parseBody, readBytes, Reply, Router, type Routes } from './routes'
import { isTrouble, type TroubleKind } from './trouble'

/** What one program of the outside world brings; the frame around it is the same for all. */
export interface Program {
  name: string
  routes?: Routes
  /** Path of a WebSocket to what happens when somebody connects there. */
  sockets?: Record<string, (socket: WebSocket, request: IncomingMessage) => void>
  /** The program's own envelope around a planned code and message. */
  envelope?(planned: PlannedAnswer, path: string): unknown
  /** Merges what a test sends to `POST /control/set` beside planned answers. */
  set?(state: Record<string, any>): void
  /** Whether pages of every site may use what lies at this path. */
  isForOtherSites?(path: string): boolean
  onListening?(port: number): void
  onClose?(): void | Promise<void>
}

/** A running or mounted program. Its `handler` also fits into another server, such as that of the browser tests. */
export class StandIn {
  private server?: Server
  private readonly connections = new Set<Socket>()
  /** Unknown while another server passes its requests on to the handler. */
  private url?: string
  private readonly router: Router
  private readonly sockets = new WebSocketServer({ noServer: true, maxPayload: 64 << 20 })
  /**
   * Lets pages of every other site read the answers, as tests need it. Otherwise only own pages may; the client opens
   * answers to its own pages itself.
   */
  isOpenToAll = false

  constructor(
    readonly program: Program,
    readonly control: Control,
  ) {
    this.router = new Router({ ...program.routes, ...this.controlRoutes() })
  }

  /** Requests without a route go to `next` when there is one. */
  readonly handler = async (request: IncomingMessage, response: ServerResponse, next?: () => void) => {
    const url = new URL(request.url ?? '/', 'http://stand-in')
    if (this.isOpenToAll || this.program.isForOtherSites?.(url.pathname)) allowOtherOrigins(request, response)
    else if (url.pathname.startsWith('/control/') && isFromOtherSite(request)) return void response.writeHead(403).end()
    if (request.method === 'OPTIONS') return void response.writeHead(204).end()

    // Node leaves out the body of an answer to HEAD by itself.
    const method = request.method === 'HEAD' ? 'GET' : (request.method ?? 'GET')
    const found = this.router.find(method, url.pathname)
    if (!found && next) return next()
    try {
      await this.answer(request, response, url, found)
    } catch (error) {
      if (response.headersSent) return void response.destroy()
      send(response, new Reply(500, { code: '999999', message: String(error), data: null }))
    }
  }

  readonly upgrade = async (request: IncomingMessage, socket: Duplex, head: Buffer) => {
    const path = new URL(request.url ?? '/', 'http://stand-in').pathname
    const connect = this.program.sockets?.[path]
    // Any bad answer is one that a socket can't be opened with.
    if (!connect || (await this.control.trouble.meet(`GET ${path}`))) return void socket.destroy()
    this.sockets.handleUpgrade(request, socket, head, (webSocket) => connect(webSocket, request))
  }

  async listen({ host = '127.0.0.1', port = 0 } = {}) {
    const server = createServer(this.handler).on('upgrade', this.upgrade)
    server.on('connection', (connection) => {
      this.connections.add(connection)
      connection.once('close', () => this.connections.delete(connection))
    })
    this.server = server
    await new Promise<void>((resolve, reject) => server.once('error', reject).listen(port, host, resolve))
    const address = server.address() as AddressInfo
    this.program.onListening?.(address.port)
    this.url = `http://${host}:${address.port}`
    return { port: address.port, url: this.url }
  }

  /** Drops open connections too: to its callers the program is simply gone. */
  async close() {
    await this.program.onClose?.()
    for (const socket of this.sockets.clients) socket.terminate()
    this.server?.closeAllConnections()
    await new Promise((resolve) => (this.server ? this.server.close(resolve) : resolve(undefined)))
  }

  private async answer(
    request: IncomingMessage,
    response: ServerResponse,
    url: URL,
    found: ReturnType<Router['find']>,
  ) {
    const bytes = found?.handler.readsBody ? Buffer.alloc(0) : await readBytes(request)
    const body = await parseBody(bytes, request.headers['content-type'])
    const endpoint = `${request.method} ${url.pathname}`
    const query = Object.fromEntries(url.searchParams)
    if (!url.pathname.startsWith('/control/')) {
      this.control.record({ endpoint, query, headers: ownHeaders(request), body: forLog(body) })
      const planned = await this.control.take(endpoint)
      if (planned?.drop) return void request.socket.destroy()
      if (planned) return send(response, this.plannedReply(planned, url.pathname))
    }

    if (!found) return send(response, new Reply(404, { code: '999999', message: `no ${endpoint} here`, data: null }))
    const { params } = found
    const { headers } = request
    // Requests may have been forwarded, but links lead here.
    const origin = this.url ?? `http://${headers.host}`
    const call: Call = { params, query, headers, body, bytes, request, response, origin }
    send(response, this.control.trouble.spoil(endpoint, await found.handler(call)))
  }

  private plannedReply(planned: PlannedAnswer, path: string) {
    const { status = 200, code = 'planned', message = '', data = null, text } = planned
    if (text !== undefined) {
      const type = text.startsWith('<') ? 'text/html' : 'application/json'
      return new Reply(status, Buffer.from(text), { 'content-type': `${type};charset=utf-8` })
    }
    return new Reply(status, planned.body ?? this.program.envelope?.(planned, path) ?? { code, message, data })
  }

  /** What is under way gets into trouble too, but whoever asked for it gets an answer. */
  private startTrouble(kind: TroubleKind | undefined, { query: { only, seconds = '0' }, request }: Call) {
    const { trouble } = this.control
    trouble.set(kind, { only, seconds: Number(seconds) })
    const others = only ? [] : [...this.connections].filter((connection) => connection !== request.socket)
    if (kind === 'dead') for (const connection of others) connection.destroy()
    if (kind === 'hang') {
      for (const connection of others) connection.cork()
      void trouble.meet('').then(() => others.forEach((connection) => connection.uncork()))
    }
  }

  private controlRoutes(): Routes {
    return {
      'POST /control/set': ({ body: { answers = {}, ...state } }) => {
        this.control.plan(answers)
        this.program.set?.(state)
        return {}
      },
      'GET /control/log': () => this.control.log,
      /** The whole program is `dead`, `hang`s and so on, until it is `well` again. */
      'POST /control/trouble/:kind': (call) => {
        const { kind } = call.params
        if (kind !== 'well' && !isTrouble(kind)) return new Reply(400, `nobody knows the trouble "${kind}"`)
        this.startTrouble(kind === 'well' ? undefined : kind, call)
        return {}
      },
    }
  }
}

function send(response: ServerResponse, answer: unknown) {
  // Handlers that stream have written the answer themselves.
  if (response.headersSent || response.destroyed) return
  const { status, body, headers } = answer instanceof Reply ? answer : new Reply(200, answer)
  if (body instanceof Uint8Array) return void response.writeHead(status, headers).end(body)
  const text = body === undefined ? '' : JSON.stringify(body)
  response.writeHead(status, { 'content-type': 'application/json;charset=utf-8', ...headers }).end(text)
}

/** Programs send no origin. Pages of other sites could steer this one without reading its answers. */
function isFromOtherSite({ headers: { origin, host } }: IncomingMessage) {
  return origin !== undefined && origin !== `http://${host}`
}

function allowOtherOrigins(request: IncomingMessage, response: ServerResponse) {
  const { origin } = request.headers
  if (!origin) return
  response.setHeader('Access-Control-Allow-Origin', origin)
  response.setHeader('Access-Control-Allow-Credentials', 'true')
  response.setHeader('Access-Control-Allow-Methods', 'GET, POST, PUT, DELETE')
  response.setHeader('Access-Control-Allow-Headers', request.headers['access-control-request-headers'] ?? '*')
  response.setHeader('Access-Control-Expose-Headers', 'Content-Range, Accept-Ranges, Content-Length')
  response.setHeader('Access-Control-Max-Age', '600')
  response.setHeader('Vary', 'Origin')
}

/** The headers our client sets itself; the rest is the transport's. */
function ownHeaders(request: IncomingMessage) {
  const isOwn = ([name]: [string, unknown]) => name.startsWith('x-') || ['appcode', 'cookie', 'qrkey'].includes(name)
  return Object.fromEntries(Object.entries(request.headers).filter(isOwn)) as Record<string, string>
}

function forLog(body: unknown) {
  if (Buffer.isBuffer(body)) return { bytes: body.length }
  if (!(body instanceof FormData)) return body
  const describe = (value: string | File) =>
    typeof value === 'string' ? value : { name: value.name, bytes: value.size }
  return Object.fromEntries([...body].map(([name, value]) => [name, describe(value)]))
}
