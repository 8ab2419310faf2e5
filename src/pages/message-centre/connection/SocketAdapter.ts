export type BrowserSocket = Pick<
  WebSocket,
  'binaryType' | 'send' | 'close' | 'onopen' | 'onclose' | 'onmessage' | 'onerror'
> & { readonly readyState: number }

export const SocketState = { connecting: 0, open: 1, closing: 2, closed: 3 } as const

/** A WebSocket for binary messages, with one handler for each event. */
export class SocketAdapter {
  constructor(private readonly socket: BrowserSocket) {
    socket.binaryType = 'arraybuffer'
  }

  onOpen(handler: () => void) {
    this.socket.onopen = handler
  }

  onClose(handler: () => void) {
    this.socket.onclose = handler
  }

  onMessage(handler: (bytes: Uint8Array) => void) {
    this.socket.onmessage = ({ data }) => handler(new Uint8Array(data))
  }

  onError(handler: (event: Event) => void) {
    this.socket.onerror = handler
  }

  send(bytes: Uint8Array) {
    this.socket.send(bytes as Uint8Array<ArrayBuffer>)
  }

  getReadyState() {
    return this.socket.readyState
  }

  close() {
    this.socket.close()
  }

  /** Closes the socket and hears no more of it. */
  abandon() {
    // An error without a handler would reach the console, or end a test.
    this.socket.onerror = () => {}
    this.socket.onopen = this.socket.onclose = this.socket.onmessage = null
    this.close()
  }
}
