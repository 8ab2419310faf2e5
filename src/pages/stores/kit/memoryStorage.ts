import type { Logger } from '@shared/logger'
import {
  StorageInitState,
  type StorageEvent,
  type StorageEventName,
  type StorageListener,
  type StoreBackend,
  type StoreRecord,
} from '../types'
import { keepEqualParts } from './keepEqualParts'
import { StorageListeners } from './storageListeners'
import { LoggerClient } from '@pages/channels/LoggerClient'

/** Keeps a store's state in memory. Everything written in one turn is reported in one event after it. */
export class MemoryStorage implements StoreBackend {
  private data: StoreRecord = {}
  private liveData = this.watch(this.data)
  private isInit = StorageInitState.pending
  private readonly listeners: StorageListeners
  private readonly waitedEmitKeySet = new Set<string>()

  constructor(logger: Pick<Logger, 'error'> = LoggerClient) {
    this.listeners = new StorageListeners(logger)
  }

  getData() {
    return this.liveData
  }

  setData(values: StoreRecord) {
    this.data = { ...this.data, ...values }
    this.liveData = this.watch(this.data)
  }

  setItem(key: string, value: unknown) {
    if (typeof value !== 'string') {
      this.liveData[key] = value
      return
    }
    let parsed: unknown
    try {
      parsed = JSON.parse(value)
    } catch {
      return // A text that is no JSON changes nothing.
    }
    this.liveData[key] = keepEqualParts(this.data[key], parsed)
  }

  getItem(key: string) {
    return JSON.stringify(this.data[key])
  }

  initialData(values: StoreRecord) {
    if (this.isInit !== StorageInitState.pending) return
    this.isInit = StorageInitState.ing
    this.setData(values)
    this.isInit = StorageInitState.finish
    this.emit({ keys: [] }, 'storage-initialed')
  }

  initialized() {
    return this.isInit === StorageInitState.finish
  }

  async waitInitialed() {}

  onInitialed(listener: StorageListener) {
    return this.listeners.add('storage-initialed', listener)
  }

  onChange(listener: StorageListener) {
    return this.listeners.add('storage', listener)
  }

  batchOffChange(groupId: string) {
    this.listeners.dropGroup('storage', groupId)
  }

  emit(event: StorageEvent, name: StorageEventName) {
    this.listeners.emit(event, name)
  }

  private watch(data: StoreRecord) {
    return new Proxy(data, {
      set: (target, key: string, value) => {
        target[key] = value
        this.delayEmit(key)
        return true
      },
    })
  }

  private delayEmit(key: string) {
    const isFirst = this.waitedEmitKeySet.size === 0
    this.waitedEmitKeySet.add(key)
    if (!isFirst) return
    setTimeout(() => {
      const keys = [...this.waitedEmitKeySet]
      this.waitedEmitKeySet.clear()
      this.emit({ keys }, 'storage')
    })
  }
}
