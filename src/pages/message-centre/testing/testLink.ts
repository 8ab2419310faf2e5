import WebSocket from 'ws'
import type { LinkTools } from '../connection/linkTools'
import type { BrowserSocket } from '../connection/SocketAdapter'

/** What a page has, for tests outside a browser. */
export const testLink: LinkTools = {
  openSocket: (url) => new WebSocket(url) as unknown as BrowserSocket,
  findRoute: async (host) => `wss://${host}`,
  timer: {
    setInterval: (callback, ms) => setInterval(callback, ms) as unknown as number,
    clearInterval: (id) => clearInterval(id),
  },
  isOnline: () => true,
  onOnline: () => () => {},
}
