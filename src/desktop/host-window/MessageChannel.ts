import type { Shell, ShellWindow } from '@shell/types'

/** The answer to an invoke: what the host page sent back, or why it failed. */
export type InvokeResult = { success: true; result: unknown[] } | { success: false; reason: string }

/** Carries cross-window messages between the host page and everything outside its process. */
export class MessageChannel {
  private readonly pending = new Map<string, (result: InvokeResult) => void>()

  constructor(private readonly hostWindow: () => ShellWindow | undefined) {}

  /** Dropped while there is no host page. */
  send(name: string, ...args: unknown[]) {
    this.hostWindow()?.send('mix-window-message-channel-listen-send', name, args)
  }

  invoke(name: string, ...args: unknown[]): Promise<InvokeResult> {
    const host = this.hostWindow()
    if (!host) return Promise.resolve(hostClosed)
    const id = this.newInvokeId(name)
    return new Promise((resolve) => {
      this.pending.set(id, resolve)
      host.send('mix-window-message-channel-listen-invoke', name, id, args)
    })
  }

  regisMessageChannel({ ipc }: Pick<Shell, 'ipc'>) {
    ipc.on('mix-window-message-channel-send', (_from, name: string, args: unknown[] = []) => this.send(name, ...args))
    ipc.handle('mix-window-message-channel-invoke', (_from, name: string, args: unknown[] = []) =>
      this.invoke(name, ...args),
    )
    ipc.on('mix-window-message-channel-invoke-result-success', (_from, id: string, ...result: unknown[]) =>
      this.settle(id, { success: true, result }),
    )
    ipc.on('mix-window-message-channel-invoke-result-error', (_from, id: string, reason: string) =>
      this.settle(id, { success: false, reason }),
    )
  }

  /** The host page that was to answer is gone. */
  failPending() {
    for (const id of this.pending.keys()) this.settle(id, hostClosed)
  }

  private settle(id: string, result: InvokeResult) {
    this.pending.get(id)?.(result)
    this.pending.delete(id)
  }

  private newInvokeId(name: string) {
    const id = `${name}-${Date.now()}`
    let unique = id
    for (let count = 1; this.pending.has(unique); count++) unique = `${id}-${count}`
    return unique
  }
}

const hostClosed: InvokeResult = { success: false, reason: 'host window closed' }
