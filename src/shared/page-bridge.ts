/**
 * What a window of the app finds as `window.__shell` before any of its own scripts run. Only top frames of the app's
 * own origin have it; embedded and foreign pages never do.
 */
export interface PageBridge {
  /** The `id` of the window's `ShellWindow` in the desktop process. */
  readonly windowId: string
  /** Answered by `ShellIpc.onSync`. Blocks the page for 3 to 8 ms, so never call it in loops or while drawing. */
  sync(name: string, ...args: unknown[]): unknown
  /** Heard by `ShellIpc.on`. */
  send(name: string, ...args: unknown[]): void
  /** Answered by `ShellIpc.handle`; fails with the message of the handler's error. */
  invoke(name: string, ...args: unknown[]): Promise<unknown>
  /** Hears `ShellWindow.send`. Messages that came before the first listener of their name wait for it. */
  on(name: string, listener: (...args: unknown[]) => void): () => void
  /** Opens a port of this page's own; the desktop process receives its end through `Shell.onPort`. */
  port(name: string): Promise<MessagePort>
  /**
   * Receives the page's end of each `ShellWindow.connectPort`. One that came before the first listener waits for it.
   * `ended` settles when the desktop process has closed the port or the connection broke; the port itself says nothing.
   */
  onPort(name: string, listener: (port: MessagePort, ended: Promise<void>) => void): () => void
  /** An address under which this window can load a file of this machine, with byte ranges for seeking. */
  fileAddress(path: string): string
}

declare global {
  interface Window {
    __shell?: PageBridge
  }
}
