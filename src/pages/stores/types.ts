/** Where a store's state lives, how windows share it and what its users can do with it. */

export enum StorageInitState {
  pending = 0,
  finish = 1,
  ing = 2,
}

/** `keys`: what was written since the last event. Empty when the event only says that the state is there. */
export interface StorageEvent {
  keys: string[]
}

export interface StorageListener {
  (event: StorageEvent): void
  /** The window that listens. Its listeners go when it closes. */
  groupId?: string
}

export type StorageEventName = 'storage' | 'storage-initialed'

export type StoreRecord = Record<string, unknown>

/** Holds the state of one store. */
export interface StoreBackend {
  /** The live state: what is assigned to it is reported to the listeners. */
  getData(): StoreRecord
  setData(values: StoreRecord): void
  /** A text is read as JSON; any other value is taken as it is. */
  setItem(key: string, value: unknown): void
  getItem(key: string): string | undefined
  initialData(values: StoreRecord): void
  initialized(): boolean
  waitInitialed(): Promise<void>
  onInitialed(listener: StorageListener): () => void
  onChange(listener: StorageListener): () => void
  batchOffChange(groupId: string): void
  emit(event: StorageEvent, name: StorageEventName): void
}

/** Keeps texts beyond the life of the page. */
export interface PersistCache {
  /** Resolves when the cache can be used. Call nothing else before. */
  waitCanUse(): Promise<void>
  getItem(key: string): Promise<string | null | undefined>
  setItem(key: string, text: string): Promise<void>
  removeItem(key: string): Promise<void>
  clear(): Promise<void>
}

/** Edits a draft, or gives the new state. */
export type StoreUpdater<State> = (state: State) => Partial<State> | null | void

export type StoreUpdate<State> = Partial<State> | StoreUpdater<State> | null | false

export interface StoreApi<State> {
  /** The current state with its actions. A view taken once stays current. Never change what it gives. */
  get(): State
  set(update: StoreUpdate<State>): void
  onChange(listener: StorageListener): () => void
  /** Drops every listener that this window has on the store. */
  offAll(): void
}

export type StoreCreator<State> = (store: StoreApi<State>) => State

/** `null` compares with the same-value rule, nothing with `shallowEqual`. */
export type EqualityTest<Value> = ((last: Value, next: Value) => boolean) | null

/** Called in a component, it gives the selected value and draws again when that changes. */
export interface BoundStore<State> extends StoreApi<State> {
  <Value>(select: (state: State) => Value, isEqual?: EqualityTest<Value>): Value
}

/** "normal": actions live in the shared state; "action-built-in": each window keeps its own. */
export type StoreMode = 'normal' | 'action-built-in'

export interface BindOptions {
  groupId?: string
  mode?: StoreMode
  /** Values reach the backend as JSON, so that it holds nothing made by another window. */
  serialization?: boolean
}

export interface StorageDescriptor {
  storageKey: string
  storageCreator: () => StoreBackend
}

/** One state for all windows. The host page mounts it before it opens any of them. */
export interface CrossWindowStore<State> extends BoundStore<State> {
  mount(): Promise<void>
}

/** What the stores need of the window system: one table of backends, owned by the host page. */
export interface StorageRegistry {
  addStorage(storageKey: string, storage: StoreBackend): void
  getStorage(storageKey: string): StoreBackend | undefined
  getAllStorage(): StoreBackend[]
}
