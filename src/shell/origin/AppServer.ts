import { randomBytes, timingSafeEqual } from 'node:crypto'
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { join, normalize } from 'node:path'
import type { Duplex } from 'node:stream'
import { text } from 'node:stream/consumers'
import { WebSocketServer, type WebSocket } from 'ws'
import { deferred } from '../deferred.ts'
import { decode, encode } from '../port/codec.ts'
import type { Off, ShellServer } from '../types.ts'
import { appPolicy, embeddedPolicy, filePolicy } from './contentPolicy.ts'
import { PageProof } from './pageProof.ts'
import { sendFile } from './sendFile.ts'

type Answer = (request: IncomingMessage, response: ServerResponse) => void

/** What windows of the app ask for; only they know the secret. */
export interface Clients {
  sync(windowId: string, name: string, args: unknown[]): Promise<unknown>
  connect(windowId: string, port: { name: string; id: string }, socket: WebSocket): void
}

/** Its script runs when the page stands. */
export interface OwnPage {
  html: string
  script: string | (() => Promise<string>)
}

export const appHost = 'app.localhost'
export const appOrigin = `http://${appHost}`
export const rootPath = '/__shell/root.html'

/**
 * Built files have a hash of their content in their names. What is never asked for again, the browser also keeps
 * compiled, which saves most of the time that a page takes to start.
 */
const forGood = 'max-age=31536000, immutable'

/** Whether a window of the app may show the address; everything else belongs into the user's browser. */
export const isAppAddress = (url: string) => url === 'about:blank' || new URL(url).origin === appOrigin

/**
 * The local server behind the app's pages. The browser maps every `*.localhost` name to its port, so the origin, and
 * with it what pages store, stays the same while the port changes.
 */
export class AppServer implements ShellServer {
  readonly origin = appOrigin
  /** The first page of the browser. It stays open and empty; the windows are opened through it. */
  readonly rootPage = appOrigin + rootPath
  /** Proves that a call comes from the bridge of one of our windows. New for each start. */
  readonly secret = randomBytes(24).toString('hex')
  /** Part of file addresses, which pages pass around more freely than calls. */
  readonly fileKey = randomBytes(24).toString('hex')
  private readonly http: Server
  private readonly sockets = new WebSocketServer({ noServer: true, perMessageDeflate: false, maxPayload: 1 << 30 })
  private readonly folders: Map<string, string>
  private readonly pageProof = new PageProof()
  private readonly routes = new Map<string, Answer>()
  private readonly ownPages = new Map<string, OwnPage>()
  private readonly gate = deferred()

  constructor(
    pages: string,
    hosts: Record<string, string>,
    private readonly clients: Clients,
  ) {
    this.folders = new Map(Object.entries({ ...hosts, app: pages }).map(([host, path]) => [`${host}.localhost`, path]))
    this.http = createServer((request, response) => {
      this.answer(request, response).catch((error: unknown) => {
        if (response.headersSent) return void response.destroy()
        response.writeHead(500).end(String(error))
      })
    })
    this.http.on('upgrade', (request, socket, head) => this.upgrade(request, socket, head))
  }

  async start(): Promise<number> {
    await new Promise<void>((resolve, reject) => {
      this.http.once('error', reject)
      this.http.listen(0, '127.0.0.1', resolve)
    })
    return (this.http.address() as AddressInfo).port
  }

  /** Pages are held back until the browser has the bridge, because the first one may ask before we reach it. */
  openGate() {
    this.gate.resolve()
  }

  /** Resolves when the last words of closed pages have arrived. */
  async hearOut() {
    await Promise.all([...this.sockets.clients].map((socket) => new Promise((resolve) => socket.on('close', resolve))))
  }

  close() {
    for (const socket of this.sockets.clients) socket.terminate()
    this.http.close()
    this.http.closeAllConnections()
  }

  route(address: string, answer: Answer): Off {
    this.routes.set(address, answer)
    return () => this.routes.delete(address)
  }

  /** By these the browser shows that a request comes from its pages. */
  get pageCookies() {
    return [...this.folders.keys()].map((host) => this.pageProof.cookieFor(host))
  }

  /** A page of the shell itself, such as a menu. Gives its address. Every program of this machine can read it. */
  addPage(name: string, page: OwnPage): string {
    this.ownPages.set(name, page)
    return `${appOrigin}/__shell/pages/${name}`
  }

  fileAddress(path: string) {
    return `${appOrigin}/__shell/file/${this.fileKey}/${encodeURIComponent(path)}`
  }

  private async answer(request: IncomingMessage, response: ServerResponse) {
    const { host = '' } = request.headers
    const folder = this.folders.get(host)
    if (!folder) return void response.writeHead(404).end()

    // The browser then leaves the window as it is.
    if (host === appHost && isLedByStranger(request)) return void response.writeHead(204).end()

    const { pathname } = targetOf(request)
    if (pathname.startsWith('/__shell/')) return this.answerShell(pathname, request, response)

    for (const [address, answer] of this.routes)
      if (`http://${host}${pathname}/`.startsWith(`${address}/`))
        return this.pageProof.isProvenBy(request) ? answer(request, response) : void response.writeHead(404).end()

    if (request.method !== 'GET' && request.method !== 'HEAD') return void response.writeHead(405).end()
    const path = decodeURIComponent(pathname)
    const file = join(folder, normalize(path.endsWith('/') ? `${path}index.html` : path))
    if (file.endsWith('.html')) {
      await this.gate.promise
      response.setHeader('Content-Security-Policy', host === appHost ? appPolicy : embeddedPolicy(appOrigin))
      // Otherwise the browser may go on with the policy of an earlier version.
      delete request.headers['if-modified-since']
    }
    await sendFile(file, request, response, pathname.startsWith('/assets/') ? forGood : undefined)
  }

  private async answerShell(pathname: string, request: IncomingMessage, response: ServerResponse) {
    if (request.headers.host !== appHost) return void response.writeHead(404).end()
    if (pathname === rootPath)
      return void response.writeHead(200, { 'Content-Type': 'text/html' }).end('<!doctype html><title> </title>')

    const [, ownPage, ending] = /^\/__shell\/pages\/([\w-]+)(\.js)?$/.exec(pathname) ?? []
    if (this.ownPages.has(ownPage)) return this.sendOwnPage(ownPage, ending === '.js', response)

    if (pathname.startsWith('/__shell/file/')) {
      const [, , , key, path] = pathname.split('/')
      // Other origins may not even embed a file of this machine.
      const isOurs = isSame(key, this.fileKey) && request.headers['sec-fetch-site'] === 'same-origin'
      response.setHeader('Content-Security-Policy', filePolicy)
      return isOurs ? sendFile(decodeURIComponent(path), request, response) : void response.writeHead(403).end()
    }

    const isCall = pathname === '/__shell/sync' && request.method === 'POST' && request.headers.origin === appOrigin
    if (!isCall || !isSame(request.headers['x-shell'], this.secret)) return void response.writeHead(403).end()
    const { windowId, name, args } = decode(await text(request))
    const answer = await this.clients.sync(windowId, name, args).then(
      (value) => encode({ value }),
      (error: unknown) => encode({ error: error instanceof Error ? error.message : String(error) }),
    )
    response.writeHead(200, { 'Content-Type': 'text/plain; charset=utf-8' }).end(answer)
  }

  private async sendOwnPage(name: string, isScript: boolean, response: ServerResponse) {
    const { html, script } = this.ownPages.get(name)!
    if (isScript) {
      const text = typeof script === 'string' ? script : await script()
      return void response.writeHead(200, { 'Content-Type': 'text/javascript; charset=utf-8' }).end(text)
    }
    await this.gate.promise
    response.writeHead(200, { 'Content-Type': 'text/html; charset=utf-8', 'Content-Security-Policy': appPolicy })
    response.end(`<!doctype html><meta charset="utf-8">${html}<script src="/__shell/pages/${name}.js"></script>`)
  }

  private upgrade(request: IncomingMessage, socket: Duplex, head: Buffer) {
    const { pathname, searchParams } = targetOf(request)
    const isOurs =
      pathname === '/__shell/port' &&
      request.headers.host === appHost &&
      request.headers.origin === appOrigin &&
      isSame(request.headers['sec-websocket-protocol'], `shell.${this.secret}`)
    if (!isOurs) return void socket.end('HTTP/1.1 403 Forbidden\r\n\r\n')
    this.sockets.handleUpgrade(request, socket, head, (client) => {
      const of = (name: string) => searchParams.get(name) ?? ''
      this.clients.connect(of('window'), { name: of('name'), id: of('id') }, client)
    })
  }
}

/** A page of another site, such as one in a frame, leads a window to a page of the app. The browser tells who asks. */
function isLedByStranger({ headers }: IncomingMessage) {
  return (
    headers['sec-fetch-dest'] === 'document' && !['same-origin', 'none'].includes(String(headers['sec-fetch-site']))
  )
}

/** Other programs may write a whole address or two slashes where the path belongs. Here all of it is path. */
function targetOf({ url = '' }: IncomingMessage) {
  return new URL(`${appOrigin}/${url.replace(/^\//, '')}`)
}

function isSame(given: unknown, secret: string) {
  const bytes = Buffer.from(String(given))
  return bytes.length === secret.length && timingSafeEqual(bytes, Buffer.from(secret))
}
