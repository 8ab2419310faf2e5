type Handler<Value> = (value: Value) => void

/** Every process and page logs and reports what nobody has caught. */
export const handlerErrors = {
  report(error: unknown) {
    queueMicrotask(() => {
      throw error
    })
  },
}

/**
 * Handlers run in the order in which they were first added, each once. One that fails keeps neither the others nor the
 * sender from going on.
 */
export class Emitter<Value = unknown> {
  private readonly handlers = new Set<Handler<Value>>()

  constructor(readonly name: string | symbol = Symbol('emitter')) {}

  emit(value: Value) {
    for (const handler of this.handlers) {
      try {
        handler(value)
      } catch (error) {
        handlerErrors.report(error)
      }
    }
  }

  on(handler: Handler<Value>) {
    this.handlers.add(handler)
  }

  off(handler: Handler<Value>) {
    this.handlers.delete(handler)
  }

  clear() {
    this.handlers.clear()
  }
}

/** Emitters by name. `Events` maps each name to the value of its events. */
export class EventBus<Events extends object = Record<string, unknown>> {
  private readonly emitters = new Map<keyof Events, Emitter<any>>()

  on<Name extends keyof Events>(name: Name, handler: Handler<Events[Name]>) {
    this.emitterOf(name).on(handler)
  }

  emit<Name extends keyof Events>(name: Name, value: Events[Name]) {
    this.emitterOf(name).emit(value)
  }

  off<Name extends keyof Events>(name: Name, handler: Handler<Events[Name]>) {
    this.emitters.get(name)?.off(handler)
  }

  clear(name: keyof Events) {
    this.emitters.delete(name)
  }

  clearAll() {
    this.emitters.clear()
  }

  private emitterOf(name: keyof Events): Emitter<any> {
    const known = this.emitters.get(name)
    if (known) return known
    const emitter = new Emitter(String(name))
    this.emitters.set(name, emitter)
    return emitter
  }
}
