import { handlerErrors } from '@shared/registry'
import type { IDisposable } from './Disposable'
import { LinkedList } from './LinkedList'

export type Listener<T> = (value: T) => void

/** An on-method: subscribes a listener (called on `receiver` when one is given) until the result is disposed. */
export type Event<T> = (listener: Listener<T>, receiver?: unknown) => IDisposable

interface Entry<T> {
  listener: Listener<T>
  receiver: unknown
}

interface Delivery<T> {
  /** All who were subscribed when the value was fired. */
  to: readonly Entry<T>[]
  value: T
}

/**
 * Delivers each value to everyone subscribed at that moment, in the order of subscription. When a listener fires
 * again, its value waits until all have the first one, so everybody sees the values in the order they were fired.
 */
export class Emitter<T = void> {
  private listeners?: LinkedList<Entry<T>>
  /** The listeners as a list for deliveries, until the next one comes or goes. */
  private snapshot?: readonly Entry<T>[]
  private deliveries: Delivery<T>[] = []
  /** Who is next to get the first delivery. */
  private next = 0
  private subscribe?: Event<T>

  get event(): Event<T> {
    return (this.subscribe ??= (listener, receiver) => {
      const remove = (this.listeners ??= new LinkedList()).push({ listener, receiver })
      this.snapshot = undefined
      return {
        dispose: () => {
          remove()
          this.snapshot = undefined
        },
      }
    })
  }

  get hasListeners(): boolean {
    return this.listeners !== undefined && !this.listeners.isEmpty()
  }

  fire(value: T) {
    if (!this.hasListeners) return
    this.deliveries.push({ to: (this.snapshot ??= [...this.listeners!]), value })
    while (this.deliveries.length > 0) {
      const delivery = this.deliveries[0]
      this.deliver(delivery)
      if (!this.isUnderWay(delivery)) continue
      this.deliveries.shift()
      this.next = 0
    }
  }

  /** Drops all listeners and pending deliveries. The emitter stays usable. */
  dispose() {
    this.listeners?.clear()
    this.snapshot = undefined
    this.deliveries = []
    this.next = 0
  }

  /** A listener that fires or disposes has the rest delivered, or dropped, before it returns. */
  private isUnderWay(delivery: Delivery<T>) {
    return this.deliveries[0] === delivery
  }

  private deliver(delivery: Delivery<T>) {
    const { to, value } = delivery
    while (this.isUnderWay(delivery) && this.next < to.length) {
      const { listener, receiver } = to[this.next++]
      try {
        if (receiver === undefined) listener(value)
        else listener.call(receiver, value)
      } catch (error) {
        // One broken listener must not keep the others, or whoever fires, from going on.
        handlerErrors.report(error)
      }
    }
  }
}
