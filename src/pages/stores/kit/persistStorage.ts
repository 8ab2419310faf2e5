import type { Logger } from '@shared/logger'
import {
  StorageInitState,
  type PersistCache,
  type StorageEvent,
  type StorageEventName,
  type StorageListener,
  type StoreBackend,
  type StoreRecord,
} from '../types'
import { LocalCacheStorage } from './localCacheStorage'
import { MemoryStorage } from './memoryStorage'
import { StorageListeners } from './storageListeners'
import { LoggerClient } from '@pages/channels/LoggerClient'

export interface PersistStorageOptions {
  /** Key of the record in the cache. */
  name: string
  version?: number
  /** Changes, in place, a state that was saved under another version. */
  migrate?: (state: StoreRecord, savedVersion: number) => void
  cacheStorage?: () => PersistCache
  /** Keys that start from their defaults each time. Only what holds a value is left out. */
  noCacheProps?: string[]
  /** The state as it may be saved, for instance without a secret. */
  toSaved?: (state: StoreRecord) => StoreRecord
  /** What to take over of the saved state, for instance completed by what is newer than the record. */
  fromSaved?: (saved: StoreRecord, current: StoreRecord) => StoreRecord
  /** Least time between two saves; what changes meanwhile goes into one. */
  saveGapMs?: number
}

/** Keeps a store's state beyond the life of the page: each batch of changes saves it as {version, state}. */
export class PersistStorage implements StoreBackend {
  private isInit = StorageInitState.pending
  private readonly storage: MemoryStorage
  private readonly listeners: StorageListeners
  private readonly cache: PersistCache
  private readonly cacheName: string
  private readonly version: number
  /** The version that the saved record had. Absent until one with a version was found. */
  private currentVersion?: number
  /** A migration failed: the state goes on under the version it has, and the next start tries again. */
  private isMigrationDue = false
  /** What changed before the saved state was read. Nothing is saved until then, or it would be overwritten. */
  private changedUnread: Set<string> | null = new Set()
  private isAnnouncing = false
  private isPersistWaiting = false
  private lastPersist = Promise.resolve()
  private lastPersistAt = -Infinity
  private gapTimer?: ReturnType<typeof setTimeout>

  constructor(
    private readonly options: PersistStorageOptions,
    private readonly logger: Pick<Logger, 'error'> = LoggerClient,
  ) {
    this.storage = new MemoryStorage(logger)
    this.listeners = new StorageListeners(logger)
    this.cache = options.cacheStorage?.() ?? new LocalCacheStorage()
    this.cacheName = options.name
    this.version = options.version ?? 0
    this.storage.onChange(({ keys }) => this.persistSoon(keys))
    globalThis.addEventListener?.('pagehide', () => this.flush())
  }

  getData() {
    return this.storage.getData()
  }

  /** Stored values win over the given ones. */
  setData(values: StoreRecord) {
    this.storage.setData(values)
    void this.read()
  }

  setItem(key: string, value: unknown) {
    this.storage.setItem(key, value)
  }

  getItem(key: string) {
    return this.storage.getItem(key)
  }

  initialData(values: StoreRecord) {
    if (this.isInit !== StorageInitState.pending) return
    this.isInit = StorageInitState.ing
    this.storage.initialData(values)
    void this.load().finally(() => {
      this.isInit = StorageInitState.finish
      this.emit({ keys: [] }, 'storage-initialed')
    })
  }

  initialized() {
    return this.isInit === StorageInitState.finish
  }

  waitInitialed() {
    if (this.initialized()) return Promise.resolve()
    return new Promise<void>((resolve) => {
      const off = this.onInitialed(() => {
        off()
        resolve()
      })
    })
  }

  onInitialed(listener: StorageListener) {
    return this.listeners.add('storage-initialed', listener)
  }

  onChange(listener: StorageListener) {
    return this.storage.onChange(listener)
  }

  batchOffChange(groupId: string) {
    this.storage.batchOffChange(groupId)
  }

  emit(event: StorageEvent, name: StorageEventName) {
    this.listeners.emit(event, name)
  }

  /** Takes over the saved state. False when it couldn't be read: then it is still there. */
  async read(): Promise<boolean> {
    let text: string | null | undefined
    try {
      await this.cache.waitCanUse()
      text = await this.cache.getItem(this.cacheName)
      if (text === null || text === undefined) {
        this.logger.error('[PersistStorage]', 'read error', 'no data', this.cacheName)
      } else {
        this.takeOver(await this.parse(text))
      }
    } catch (error) {
      this.logger.error('[PersistStorage]', 'read error', error)
      return false
    }
    this.changedUnread = null
    return true
  }

  /** Brings the state to the configured version. */
  async handleUpgrade() {
    if (this.currentVersion === undefined) {
      await this.write()
      this.currentVersion = 0
    }
    if (this.currentVersion === this.version || !this.options.migrate) return
    const before = this.encodeState()
    try {
      this.options.migrate(this.getData(), this.currentVersion)
    } catch (error) {
      this.logger.error('[PersistStorage]', 'migrate error', this.cacheName, error)
      this.isMigrationDue = true
      this.storage.setData(JSON.parse(before))
      return
    }
    await this.write()
  }

  /** Saves the whole state, once the saved one is known. */
  persist(): Promise<void> {
    if (this.isPersistWaiting) return this.lastPersist
    this.isPersistWaiting = true
    this.lastPersist = this.lastPersist.then(async () => {
      await this.waitInitialed()
      this.isPersistWaiting = false
      if (!this.changedUnread || (await this.load())) await this.write()
    })
    return this.lastPersist
  }

  private async load(): Promise<boolean> {
    if (!(await this.read())) return false
    await this.handleUpgrade()
    this.announce()
    return true
  }

  /** A text that isn't JSON is kept under another name, since the next save takes its place. */
  private async parse(text: string): Promise<StoreRecord> {
    try {
      return JSON.parse(text) ?? {}
    } catch (error) {
      await this.cache.setItem(`${this.cacheName}-unreadable`, text)
      this.logger.error('[PersistStorage]', 'read error', error)
      return {}
    }
  }

  private takeOver(record: StoreRecord) {
    if (typeof record.version === 'number') this.currentVersion = record.version
    const state = { ...((record.state as StoreRecord) || record) }
    for (const key of this.changedUnread ?? []) delete state[key]
    this.storage.setData(this.options.fromSaved?.(state, this.getData()) ?? state)
  }

  /** Tells the views that were drawn before the saved state was there. */
  private announce() {
    this.isAnnouncing = true
    this.storage.emit({ keys: Object.keys(this.getData()) }, 'storage')
    this.isAnnouncing = false
  }

  private persistSoon(keys: string[]) {
    if (this.isAnnouncing) return
    for (const key of keys) this.changedUnread?.add(key)
    if (this.gapTimer !== undefined) return
    const waitMs = this.lastPersistAt + (this.options.saveGapMs ?? 0) - performance.now()
    if (waitMs <= 0) {
      this.lastPersistAt = performance.now()
      void this.persist()
      return
    }
    this.gapTimer = setTimeout(() => {
      this.gapTimer = undefined
      this.lastPersistAt = performance.now()
      void this.persist()
    }, waitMs)
  }

  /** The page is going: what waits for its turn is saved now. */
  private flush() {
    const isWaiting = this.gapTimer !== undefined || this.isPersistWaiting
    if (isWaiting && this.initialized() && !this.changedUnread) void this.write()
  }

  private async write() {
    try {
      const state = this.encodeState()
      const version = this.currentVersion === undefined ? 0 : this.isMigrationDue ? this.currentVersion : this.version
      await this.cache.waitCanUse()
      await this.cache.setItem(this.cacheName, `{"version":${version},"state":${state}}`)
    } catch (error) {
      this.logger.error('[PersistStorage]', 'setItem error', error)
    }
  }

  private encodeState() {
    const state = { ...this.getData() }
    for (const key of this.options.noCacheProps ?? []) {
      if (state[key]) delete state[key]
    }
    return JSON.stringify(this.options.toSaved?.(state) ?? state)
  }
}
