import type { DeviceManagerEvent } from '@pages/classroom'
import { CancelableEmitter } from '@pages/window-system/CancelableEmitter'

type Name = keyof DeviceManagerEvent

export class DeviceEmitter extends CancelableEmitter<DeviceManagerEvent> {
  /** Like `on`; gives what takes the listener off again. */
  listen<E extends Name>(name: E, listener: (payload: DeviceManagerEvent[E]) => unknown, prepend = false): () => void {
    this.on(name, listener, prepend)
    return () => this.off(name, listener)
  }
}
