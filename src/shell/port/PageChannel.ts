import type { WebSocket } from 'ws'
import type { IpcTable } from '../ipc/IpcTable.ts'
import type { ShellWindow } from '../types.ts'
import { decode, encode } from './codec.ts'

/** Messages between the desktop process and the current page of a window. They wait while there is no page to hear them. */
export class PageChannel {
  private socket: WebSocket | undefined
  private waiting: string[] = []

  constructor(
    private readonly window: ShellWindow,
    private readonly ipc: IpcTable,
  ) {}

  send(name: string, ...args: unknown[]) {
    const text = encode(['send', name, structuredClone(args)])
    if (this.socket) this.socket.send(text)
    else this.waiting.push(text)
  }

  attach(socket: WebSocket) {
    this.socket = socket
    socket.on('message', (data: Buffer) => this.receive(socket, decode(data.toString())))
    // After a reload the new page may come before the old one has left.
    socket.on('close', () => this.socket === socket && (this.socket = undefined))
    socket.on('error', () => socket.terminate())
    for (const text of this.waiting.splice(0)) socket.send(text)
  }

  private receive(socket: WebSocket, message: ['send', string, unknown[]] | ['invoke', number, string, unknown[]]) {
    if (message[0] === 'send') return this.ipc.receive(this.window, message[1], message[2])
    const [, id, name, args] = message
    void this.ipc
      .answer(this.window, name, args)
      .then((value) => encode(['answer', id, structuredClone(value)]))
      .catch((error: unknown) => encode(['failure', id, error instanceof Error ? error.message : String(error)]))
      .then((text) => socket.send(text))
  }
}
