import { CancelableEmitter } from '../CancelableEmitter'
import { clearAllListener, clearListenersOf, tagListener } from '../listenerGroups'
import type { ChildWindowEvent, ChildWindowEvents, Grouped, PageHandle } from '../types'

type Listener<E extends ChildWindowEvent> = Grouped<(payload: ChildWindowEvents[E]) => void>

/** The events of one window. Listeners without a group belong to the window and go when it closes. */
export class WindowEvents {
  private readonly emitter = new CancelableEmitter<ChildWindowEvents>()

  constructor(private readonly windowKey: string) {}

  on<E extends ChildWindowEvent>(event: E, listener: Listener<E>, first = false): () => void {
    this.emitter.on(event, tagListener(listener, this.windowKey), first)
    return () => this.emitter.off(event, listener)
  }

  once<E extends ChildWindowEvent>(event: E, listener: Listener<E>, first = false): () => void {
    const callOnce: Listener<E> = (payload) => {
      off()
      listener(payload)
    }
    callOnce.groupId = listener.groupId
    callOnce.wraps = listener
    const off = this.on(event, callOnce, first)
    return off
  }

  off<E extends ChildWindowEvent>(event: E, listener: Listener<E>) {
    this.emitter.off(event, listener)
  }

  emit: CancelableEmitter<ChildWindowEvents>['emit'] = (event, ...payload) => this.emitter.emit(event, ...payload)

  offAllOf(page: PageHandle) {
    clearListenersOf(this.emitter, page)
  }

  dropOwnListeners() {
    clearAllListener(this.emitter, this.windowKey)
  }
}
