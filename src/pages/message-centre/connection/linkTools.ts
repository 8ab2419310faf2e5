import { findRoute } from './findRoute'
import type { BrowserSocket } from './SocketAdapter'
import { type IntervalTimer, WorkerTimer } from './WorkerTimer'

/** What a connection reaches in the world outside. */
export interface LinkTools {
  openSocket(url: string): BrowserSocket
  /** Gives the socket's address; doesn't fail. */
  findRoute(host: string, appid: string): Promise<string>
  timer: IntervalTimer
  isOnline(): boolean
  /** Gives a function that stops listening. */
  onOnline(listener: () => void): () => void
}

export const pageLinkTools: LinkTools = {
  openSocket: (url) => new WebSocket(url),
  findRoute,
  timer: WorkerTimer,
  isOnline: () => navigator.onLine,
  onOnline(listener) {
    window.addEventListener('online', listener)
    return () => window.removeEventListener('online', listener)
  },
}
