import type { WebSocket } from 'ws'
import { Notifier } from '../Notifier.ts'
import type { ShellPort } from '../types.ts'
import { decode, encode } from './codec.ts'

/**
 * The desktop end of a port to a page. What is posted before the page has opened its end waits here, and so does what
 * arrives before anybody listens.
 */
export class SocketPort implements ShellPort {
  buffered = 0
  private socket: WebSocket | undefined
  private toSend: (string | Uint8Array)[] = []
  private toDeliver: unknown[] = []
  private readonly events = new Notifier<{ message: [unknown]; close: [] }>()
  private isHeard = false
  private isClosed = false

  constructor(readonly name: string) {}

  attach(socket: WebSocket) {
    if (this.isClosed) return socket.close()
    this.socket = socket
    socket.on('message', (data: Buffer, isBinary) => {
      if (isBinary) return this.deliver(new Uint8Array(data))
      // An empty text says that the page took a binary message: the socket's own count misses what is under way.
      if (data.length === 0) this.buffered--
      else this.deliver(decode(data.toString()))
    })
    socket.on('close', () => this.close())
    socket.on('error', () => this.close())
    for (const data of this.toSend.splice(0)) socket.send(data)
  }

  postMessage(value: unknown) {
    if (this.isClosed) return
    const isBinary = value instanceof Uint8Array
    // The first copy makes functions fail and class instances plain, as on any other port.
    const data = isBinary ? value : encode(structuredClone(value))
    if (isBinary) this.buffered++
    if (this.socket) this.socket.send(data)
    else this.toSend.push(data)
  }

  on(event: 'message' | 'close', listener: (value?: any) => void) {
    this.events.on(event, listener)
    if (event !== 'message' || this.isHeard) return
    this.isHeard = true
    for (const value of this.toDeliver.splice(0)) this.events.emit('message', value)
  }

  close() {
    if (this.isClosed) return
    this.isClosed = true
    this.toSend = []
    this.socket?.close()
    this.events.emit('close')
  }

  private deliver(value: unknown) {
    if (this.isHeard) this.events.emit('message', value)
    else this.toDeliver.push(value)
  }
}
