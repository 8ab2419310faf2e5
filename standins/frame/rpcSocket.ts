import type { WebSocket } from 'ws'
import type { Control } from './control'
import type { Pace } from './pace'

/** One request of the local services' message form; `param` may hold anything. */
export interface RpcRequest {
  method: string
  param: any
  messageId: string
  traceId: string
}

/** Returns the reply's `data`; `noReply` for one-way messages. Throw an `RpcFailure` for any other code. */
export type RpcMethods = Record<string, (param: any, request: RpcRequest) => unknown>

export const noReply = Symbol('no reply')

export class RpcFailure extends Error {
  constructor(
    readonly code: string,
    message: string,
  ) {
    super(message)
  }
}

/** The socket side of a local service: answers requests by method name and pushes to everybody connected. */
export class RpcService {
  private readonly clients = new Set<WebSocket>()

  constructor(
    private readonly methods: RpcMethods,
    private readonly control: Control,
    /** Without one it answers at once. */
    private readonly pace?: Pace,
  ) {}

  readonly connect = (socket: WebSocket) => {
    this.clients.add(socket)
    socket.on('close', () => this.clients.delete(socket))
    socket.on('message', (data) => void this.receive(socket, String(data)))
  }

  /** `extra` holds further fields of the message, such as its own `messageId`. */
  push(method: string, param: unknown, extra: object = {}) {
    const text = JSON.stringify({ method, param, ...extra })
    const send = () => {
      for (const client of this.clients) client.send(text)
    }
    if (this.control.trouble.at(method) === 'hang') void this.control.trouble.meet(method).then(send)
    else send()
  }

  private async receive(socket: WebSocket, text: string) {
    let request: RpcRequest
    try {
      request = JSON.parse(text)
    } catch {
      return
    }
    const { method, messageId, param } = request
    this.control.record({ endpoint: method, body: param })

    const planned = await this.control.take(method)
    if (planned?.drop) return socket.terminate()
    if (planned?.text !== undefined) return socket.send(planned.text)
    const reply = planned ? { code: '000000', data: null, message: '', ...planned } : await this.answer(request)
    // What it is told it does at once, and in order.
    await this.pace?.wait()
    if (reply) socket.send(JSON.stringify({ ...reply, messageId }))
  }

  private async answer(request: RpcRequest) {
    if (!Object.hasOwn(this.methods, request.method)) {
      return { code: '999999', data: null, message: `unknown method ${request.method}` }
    }
    try {
      const data = await this.methods[request.method](request.param, request)
      return data === noReply ? undefined : { code: '000000', data, message: 'success' }
    } catch (error) {
      const code = error instanceof RpcFailure ? error.code : '999999'
      return { code, data: null, message: error instanceof Error ? error.message : String(error) }
    }
  }
}
