import type { ProtocolMapping } from 'devtools-protocol/types/protocol-mapping.js'
import type { Readable, Writable } from 'node:stream'
import { Notifier } from '../Notifier.ts'
import type { Off } from '../types.ts'

type Commands = ProtocolMapping.Commands
type BrowserEvents = ProtocolMapping.Events

interface Call {
  session: string
  resolve: (result: any) => void
  reject: (error: Error) => void
}

/** Commands to the browser and its events, as NUL-ended JSON over the two pipes that it was started with. */
export class ControlLink {
  /** The browser itself, as opposed to one of its pages. */
  readonly browser = new Session(this, '')
  private readonly calls = new Map<number, Call>()
  /** By session. Those of pages that are gone go with them. */
  private readonly events = new Map<string, Notifier<Record<string, any[]>>>()
  private lastId = 0
  private isClosed = false

  constructor(
    private readonly toBrowser: Writable,
    fromBrowser: Readable,
  ) {
    let rest: Buffer[] = []
    fromBrowser.on('data', (chunk: Buffer) => {
      for (let end = chunk.indexOf(0); end >= 0; end = chunk.indexOf(0)) {
        const message = Buffer.concat([...rest, chunk.subarray(0, end)]).toString()
        rest = []
        chunk = chunk.subarray(end + 1)
        this.receive(JSON.parse(message))
      }
      if (chunk.length > 0) rest.push(chunk)
    })
    fromBrowser.on('close', () => this.close())
    // The pipes break when the browser dies; 'close' then ends the link.
    fromBrowser.on('error', () => {})
    toBrowser.on('error', () => {})
  }

  /** The page, worker or frame that was attached under this session id. */
  session(id: string) {
    return new Session(this, id)
  }

  send(method: string, params: unknown, session: string): Promise<any> {
    if (this.isClosed) return Promise.reject(new Error(`The browser is gone; “${method}” was not sent.`))
    const id = ++this.lastId
    this.toBrowser.write(JSON.stringify({ id, method, params, sessionId: session || undefined }) + '\0')
    return new Promise((resolve, reject) => this.calls.set(id, { session, resolve, reject }))
  }

  on(event: string, session: string, listener: (params: any) => void): Off {
    const events = this.events.get(session) ?? new Notifier()
    this.events.set(session, events)
    return events.on(event, listener)
  }

  onClosed(listener: () => void): Off {
    return this.on('closed', '', listener)
  }

  private receive(message: any) {
    if (message.id === undefined) {
      this.events.get(message.sessionId ?? '')?.emit(message.method, message.params)
      if (message.method === 'Target.detachedFromTarget') this.forget(message.params.sessionId)
      return
    }
    const call = this.calls.get(message.id)
    this.calls.delete(message.id)
    if (message.error) call?.reject(new Error(message.error.message))
    else call?.resolve(message.result)
  }

  /** The browser never answers commands to a page that is gone. */
  private forget(session: string) {
    this.events.delete(session)
    this.rejectCalls('The page is closed.', session)
  }

  private close() {
    if (this.isClosed) return
    this.isClosed = true
    this.rejectCalls('The browser is gone.')
    this.events.get('')?.emit('closed')
  }

  private rejectCalls(reason: string, session?: string) {
    for (const [id, call] of this.calls) {
      if (session !== undefined && call.session !== session) continue
      this.calls.delete(id)
      call.reject(new Error(reason))
    }
  }
}

export class Session {
  constructor(
    private readonly link: ControlLink,
    readonly id: string,
  ) {}

  send<Method extends keyof Commands>(
    method: Method,
    ...[params]: Commands[Method]['paramsType']
  ): Promise<Commands[Method]['returnType']> {
    return this.link.send(method, params, this.id)
  }

  /** For commands whose failure can only mean that the page is gone, which the shell hears by itself. */
  tell<Method extends keyof Commands>(method: Method, ...[params]: Commands[Method]['paramsType']) {
    this.link.send(method, params, this.id).catch(() => {})
  }

  on<Name extends keyof BrowserEvents>(event: Name, listener: (params: BrowserEvents[Name][0]) => void): Off {
    return this.link.on(event, this.id, listener)
  }
}
