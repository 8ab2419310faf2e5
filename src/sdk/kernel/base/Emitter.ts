import type { IDisposable } from './Disposable'
import { LinkedList } from './LinkedList'

export type Listener<T> = (value: T) => void

/** An on-method: subscribes a listener (called on `receiver` when one is given) until the result is disposed. */
export type Event<T> = (listener: Listener<T>, receiver?: unknown) => IDisposable

interface Entry<T> {
  listener: Listener<T>
  receiver: unknown
}

/**
 * Delivers each value to everyone subscribed at that moment, in the order of subscription. When a listener fires
 * again, its value waits until all have the first one, so everybody sees the values in the order they were fired.
 */
export class Emitter<T = void> {
  private listeners?: LinkedList<Entry<T>>
  // Entry and value by turns: one flat list costs half of what an object for each delivery does.
  private queue: unknown[] = []
  private nextDelivery = 0
  private subscribe?: Event<T>

  get event(): Event<T> {
    return (this.subscribe ??= (listener, receiver) => {
      const dispose = (this.listeners ??= new LinkedList()).push({ listener, receiver })
      return { dispose }
    })
  }

  fire(value: T) {
    if (!this.listeners || this.listeners.isEmpty()) return
    const queue = this.queue
    this.listeners.forEach((entry) => queue.push(entry, value))
    while (this.nextDelivery < this.queue.length) {
      const entry = this.queue[this.nextDelivery] as Entry<T>
      const delivered = this.queue[this.nextDelivery + 1] as T
      this.nextDelivery += 2
      try {
        entry.listener.call(entry.receiver, delivered)
      } catch {
        // One broken listener must not keep the others, or whoever fires, from going on.
      }
    }
    this.dropDeliveries()
  }

  /** Drops all listeners and pending deliveries. The emitter stays usable. */
  dispose() {
    this.listeners?.clear()
    this.dropDeliveries()
  }

  private dropDeliveries() {
    this.queue.length = 0
    this.nextDelivery = 0
  }
}
