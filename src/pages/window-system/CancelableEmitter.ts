type Listener = (payload: any) => unknown

/** What a listener of `emitSync` may answer. */
export interface Verdict {
  /** Ends the operation. */
  canceled?: boolean
  /** Replaces what later listeners and the caller get. */
  args?: unknown
}

/** Calls listeners in order; with `emitSync` they may veto or rewrite an operation before it is carried out. */
export class CancelableEmitter<Events extends object = Record<string, any>> {
  /** Lists are replaced, never changed, so that a round goes on with the listeners it began with. */
  private listeners: Record<string, readonly Listener[]> = {}

  on<E extends keyof Events & string>(name: E, listener: (payload: Events[E]) => unknown, prepend = false) {
    const list = this.listeners[name] ?? []
    this.listeners[name] = prepend ? [listener, ...list] : [...list, listener]
  }

  off<E extends keyof Events & string>(name: E, listener: (payload: Events[E]) => unknown) {
    const list = this.listeners[name] ?? []
    const index = list.indexOf(listener)
    if (index >= 0) this.listeners[name] = list.toSpliced(index, 1)
  }

  once<E extends keyof Events & string>(name: E, listener: (payload: Events[E]) => unknown, prepend = false) {
    const callOnce = (payload: Events[E]) => {
      this.off(name, callOnce)
      return listener(payload)
    }
    this.on(name, callOnce, prepend)
  }

  /** A listener that throws ends the round; the caller gets its error. */
  emit<E extends keyof Events & string>(name: E, ...[payload]: Payload<Events[E]>) {
    for (const listener of this.listeners[name] ?? []) listener(payload)
  }

  /** Waits for each listener in turn. */
  async emitSync<E extends keyof Events & string>(
    name: E,
    ...[payload]: Payload<Events[E]>
  ): Promise<{ success: boolean; args: Events[E] }> {
    const given = payload as Events[E]
    let args = given
    for (const listener of this.listeners[name] ?? []) {
      try {
        const verdict = (await listener(args)) as Verdict | undefined
        if (verdict?.canceled === true) return { success: false, args: given }
        if (verdict && typeof verdict === 'object' && 'args' in verdict) args = verdict.args as Events[E]
      } catch {
        // A listener that fails has not agreed.
        return { success: false, args: given }
      }
    }
    return { success: true, args }
  }

  removeAllListeners(name?: keyof Events & string) {
    if (name === undefined) this.listeners = {}
    else delete this.listeners[name]
  }

  getListeners(): Readonly<Record<string, readonly Listener[]>> {
    return this.listeners
  }

  /** Replaces the listeners of an event that has some. */
  setListeners(name: string, list: readonly Listener[]) {
    if (this.listeners[name]) this.listeners[name] = list
  }
}

/** Events without a payload are emitted by their name alone. */
type Payload<T> = undefined extends T ? [payload?: T] : [payload: T]
