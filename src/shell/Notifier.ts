import type { Off } from './types.ts'

type Listener = (...args: any[]) => void

/** Typed events. Listeners run in the order of their subscription; one that throws doesn't keep the others from hearing. */
export class Notifier<Events extends { [Name in keyof Events]: unknown[] }> {
  private readonly listeners = new Map<keyof Events, Set<{ run: Listener }>>()

  on<Name extends keyof Events>(event: Name, listener: (...args: Events[Name]) => void): Off {
    const entry = { run: listener as Listener }
    const entries = this.listeners.get(event) ?? new Set()
    this.listeners.set(event, entries.add(entry))
    return () => entries.delete(entry)
  }

  /** Says whether anybody listened. */
  emit<Name extends keyof Events>(event: Name, ...args: Events[Name]): boolean {
    const entries = [...(this.listeners.get(event) ?? [])]
    for (const entry of entries) {
      try {
        entry.run(...args)
      } catch (error) {
        // Surfaces as an uncaught error of the process, which logs it, instead of breaking the shell half-way.
        queueMicrotask(() => {
          throw error
        })
      }
    }
    return entries.length > 0
  }

  clear() {
    this.listeners.clear()
  }
}
