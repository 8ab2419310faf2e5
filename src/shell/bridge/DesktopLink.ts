import { decode, encode } from '../port/codec.ts'
import type { Constants } from '../browser/bridgeConstants.ts'

type Run = (...args: any[]) => void

/** The page's way to the desktop process: blocking calls, and one socket for messages that opens with its first use. */
export class DesktopLink {
  private socket: WebSocket | undefined
  private readonly listeners = new Map<string, Set<{ run: Run }>>()
  private readonly unheard = new Map<string, unknown[][]>()
  private readonly invokes = new Map<number, { resolve: Run; reject: Run }>()
  private lastInvoke = 0

  constructor(private readonly constants: Constants) {}

  sync(name: string, args: unknown[]): unknown {
    const { origin, secret, windowId } = this.constants
    const request = new XMLHttpRequest()
    request.open('POST', `${origin}/__shell/sync`, false)
    request.setRequestHeader('x-shell', secret)
    request.send(encode({ windowId, name, args }))
    if (request.status !== 200) throw new Error(`The desktop process refused the call “${name}”.`)
    const answer = decode(request.responseText)
    if ('error' in answer) throw new Error(answer.error)
    return answer.value
  }

  send(name: string, args: unknown[]) {
    this.post(['send', name, args])
  }

  invoke(name: string, args: unknown[]): Promise<unknown> {
    const id = ++this.lastInvoke
    this.post(['invoke', id, name, args])
    return new Promise((resolve, reject) => this.invokes.set(id, { resolve, reject }))
  }

  on(name: string, run: Run): () => void {
    this.open()
    const entry = { run }
    const entries = this.listeners.get(name) ?? new Set()
    this.listeners.set(name, entries.add(entry))
    const unheard = this.unheard.get(name) ?? []
    this.unheard.delete(name)
    for (const args of unheard) run(...args)
    return () => entries.delete(entry)
  }

  connect(name: string, id: string): WebSocket {
    const { origin, secret, windowId } = this.constants
    const query = new URLSearchParams({ window: windowId, name, id })
    const socket = new WebSocket(`${origin.replace('http', 'ws')}/__shell/port?${query}`, `shell.${secret}`)
    socket.binaryType = 'arraybuffer'
    return socket
  }

  private post(message: unknown[]) {
    const text = encode(message)
    const socket = this.open()
    if (socket.readyState === WebSocket.CONNECTING) socket.addEventListener('open', () => socket.send(text))
    else socket.send(text)
  }

  private open(): WebSocket {
    if (this.socket) return this.socket
    this.socket = this.connect('', '')
    this.socket.addEventListener('message', (event) => this.receive(decode(event.data)))
    return this.socket
  }

  private receive([kind, subject, value]: [string, any, any]) {
    if (kind === 'send') return this.deliver(subject, value)
    const invoke = this.invokes.get(subject)
    this.invokes.delete(subject)
    if (kind === 'answer') invoke?.resolve(value)
    else invoke?.reject(new Error(value))
  }

  private deliver(name: string, args: unknown[]) {
    const entries = [...(this.listeners.get(name) ?? [])]
    if (entries.length === 0) this.unheard.set(name, [...(this.unheard.get(name) ?? []), args])
    for (const entry of entries) {
      try {
        entry.run(...args)
      } catch (error) {
        reportError(error)
      }
    }
  }
}
