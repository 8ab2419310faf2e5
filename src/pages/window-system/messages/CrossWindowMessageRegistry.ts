import type { RelayChannel } from '@shared/exposed'
import { ParamsCloner } from '../ParamsCloner'
import type { MessageSender } from '../types'

/** The sender's key of messages from outside the host page's process. */
const otherProcessWindow = '__otherProcessWindow__'

/** Listeners and handlers carry the key of the window whose page added them, and whether they are used up by one call. */
export type MessageListener = ((sender: MessageSender, ...args: any[]) => unknown) & {
  childWindowKey?: string
  once?: boolean
}

/** Names and their listeners for all windows. It lives in the host page; every window calls it directly. */
export class CrossWindowMessageRegistry {
  private readonly listeners = new Map<string, Set<MessageListener>>()
  private readonly handlers = new Map<string, MessageListener>()
  private isRelayed = false

  on(name: string, listener: MessageListener): () => void {
    const ofName = this.listeners.get(name) ?? new Set()
    this.listeners.set(name, ofName.add(listener))
    return () => this.off(name, listener)
  }

  once(name: string, listener: MessageListener): () => void {
    listener.once = true
    return this.on(name, listener)
  }

  off(name: string, listener: MessageListener) {
    this.listeners.get(name)?.delete(listener)
  }

  /** A listener that throws ends the delivery; the sender gets its error. */
  send(name: string, senderKey: string | undefined, ...args: unknown[]) {
    const listeners = [...(this.listeners.get(name) ?? [])]
    if (listeners.length === 0) return
    const copies = args.map(ParamsCloner.clone)
    for (const listener of listeners) listener({ childWindowKey: senderKey }, ...copies)
    for (const listener of listeners) if (listener.once) this.off(name, listener)
  }

  /** The first handler of a name stays. */
  handle(name: string, handler: MessageListener) {
    if (!this.handlers.has(name)) this.handlers.set(name, handler)
  }

  handleOnce(name: string, handler: MessageListener) {
    handler.once = true
    this.handle(name, handler)
  }

  invoke(name: string, senderKey: string | undefined, ...args: unknown[]): Promise<any> {
    // Callers show the failure to the user or compare it, so it is a text.
    if (!this.handlers.has(name)) return Promise.reject(`invoke ${name}: no handler to handle`)
    return new Promise((resolve) => resolve(this.invokeSync(name, senderKey, ...args)))
  }

  invokeSync(name: string, senderKey: string | undefined, ...args: unknown[]): any {
    const handler = this.handlers.get(name)
    if (!handler) throw new Error('no handler to handle')
    if (handler.once) this.handlers.delete(name)
    return handler({ childWindowKey: senderKey }, ...args.map(ParamsCloner.clone))
  }

  /** Forgets what the page of a closed window has added. */
  offAllByChildWindowKey(key: string) {
    for (const listeners of this.listeners.values())
      for (const listener of listeners) if (listener.childWindowKey === key) listeners.delete(listener)
    for (const [name, handler] of this.handlers) if (handler.childWindowKey === key) this.handlers.delete(name)
  }

  /** Takes part in the desktop process's relay, once. */
  regisCrossWindowMessageChannel(relay: RelayChannel) {
    if (this.isRelayed) return
    this.isRelayed = true
    relay.listenSend((name, values) => this.send(name, otherProcessWindow, ...values))
    relay.listenInvoke((name, id, values) => {
      this.invoke(name, otherProcessWindow, ...values).then(
        (result) => relay.sendInvokeResultWithSuccess(id, result),
        (error) => relay.sendInvokeResultWithWithError(id, typeof error === 'string' ? error : error?.message),
      )
    })
  }
}

/** The registry of this page. Only the host page's is in use. */
export const crossWindowMessageRegistry = new CrossWindowMessageRegistry()
