import type { Logger } from '@shared/logger'
import type { StorageEvent, StorageEventName, StorageListener } from '../types'

/** The listeners of one backend by event. One that fails doesn't stop the others. */
export class StorageListeners {
  private readonly listenerMap = new Map<StorageEventName, Set<StorageListener>>()

  constructor(private readonly logger: Pick<Logger, 'error'>) {}

  add(name: StorageEventName, listener: StorageListener) {
    const listeners = this.listenerMap.get(name) ?? new Set()
    this.listenerMap.set(name, listeners.add(listener))
    return () => void listeners.delete(listener)
  }

  dropGroup(name: StorageEventName, groupId: string) {
    const listeners = this.listenerMap.get(name)
    for (const listener of listeners ?? []) {
      if (listener.groupId === groupId) listeners?.delete(listener)
    }
  }

  emit(event: StorageEvent, name: StorageEventName) {
    for (const listener of this.listenerMap.get(name) ?? []) {
      try {
        listener(event)
      } catch (error) {
        this.logger.error('exec listener error', error)
      }
    }
  }
}
