import { decode, encode } from '../port/codec.ts'

/** A page that is being closed loses its sockets first. It has ended by then, and complains of nothing. */
const pageEndMs = 1000

/**
 * Turns a socket to the desktop process into a message port that the page can keep, pass on or close. Where a port that
 * was passed on is closed, the socket stays until the page goes.
 */
export function pagePort(socket: WebSocket): Promise<MessagePort> {
  const { port1: inner, port2: outer } = new MessageChannel()
  // While it closes, messages still come from both sides.
  const isOpen = () => socket.readyState === WebSocket.OPEN

  socket.addEventListener('message', ({ data }) => {
    if (typeof data === 'string') return inner.postMessage(decode(data))
    if (!isOpen()) return
    inner.postMessage(data, [data])
    // The receipt: senders of frames hold back while pages are slow.
    socket.send('')
  })
  inner.addEventListener('message', ({ data }) => {
    const isBinary = data instanceof ArrayBuffer || ArrayBuffer.isView(data)
    if (isOpen()) socket.send(isBinary ? (data as ArrayBuffer) : encode(data))
  })
  // The other end of a closed port doesn't hear of it.
  outer.close = () => {
    MessagePort.prototype.close.call(outer)
    socket.close()
  }
  socket.addEventListener('close', () => inner.close())

  return new Promise((resolve, reject) => {
    socket.addEventListener('open', () => {
      inner.start()
      resolve(outer)
    })
    socket.addEventListener('error', () => {
      setTimeout(() => reject(new Error('The desktop process refused the port.')), pageEndMs)
    })
  })
}
