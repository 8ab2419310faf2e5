import { injectable } from '../../kernel/di/container'
import type { IEventService } from '../../kernel/ids/IEventService'

// oxlint-disable-next-line typescript/no-explicit-any
type Listener = (...args: any[]) => void

@injectable()
export class EventService implements IEventService {
  // A list is replaced on every change, so that an emit in progress goes on with the old one.
  private listeners = new Map<string, readonly Listener[]>()

  on(name: string, listener: Listener) {
    this.listeners.set(name, [...this.of(name), listener])
    return this
  }

  off(name: string, listener: Listener) {
    const index = this.of(name).indexOf(listener)
    if (index >= 0) this.listeners.set(name, this.of(name).toSpliced(index, 1))
    return this
  }

  emit(name: string, ...args: unknown[]) {
    for (const listener of this.of(name)) listener(...args)
  }

  private of(name: string) {
    return this.listeners.get(name) ?? []
  }
}
