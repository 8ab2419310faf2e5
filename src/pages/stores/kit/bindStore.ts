import type { BindOptions, BoundStore, StoreApi, StoreBackend, StoreCreator, StoreRecord } from '../types'
import { useStoreSelector } from './useStoreSelector'

/** Binds a store's definition to the place where its state lives. */
export function bindStore<State extends object>(
  backend: StoreBackend,
  creator: StoreCreator<State>,
  { groupId, mode = 'normal', serialization = false }: BindOptions = {},
): BoundStore<State> {
  const actions: StoreRecord = {}
  const view = readView<State>(actions, backend)

  const api: StoreApi<State> = {
    get: () => view,
    set(update) {
      const base = { ...backend.getData() } as State
      const result = typeof update === 'function' ? update(base) : update
      if (!result || result === base) return
      for (const [key, value] of Object.entries(result)) {
        if (typeof value === 'function') continue
        if (serialization) backend.setItem(key, JSON.stringify(value))
        else backend.getData()[key] = value
      }
    },
    onChange(listener) {
      listener.groupId = groupId
      return backend.onChange(listener)
    },
    offAll() {
      if (groupId) backend.batchOffChange(groupId)
    },
  }

  const initial = creator(api) as StoreRecord
  if (mode === 'action-built-in') {
    for (const [key, member] of Object.entries(initial)) {
      if (typeof member !== 'function') continue
      actions[key] = member
      delete initial[key]
    }
  }
  if (!backend.initialized()) backend.initialData(initial)

  const useStore: BoundStore<State> = Object.assign(
    ((select, isEqual) => useStoreSelector(api, select, isEqual)) as BoundStore<State>,
    api,
  )
  return useStore
}

/** Looks every member up when it is read, so that a view taken once stays current. It can't be written. */
function readView<State extends object>(actions: StoreRecord, backend: StoreBackend): State {
  const find = (key: string) => actions[key] || backend.getData()[key]
  return new Proxy({} as State, {
    get: (_, key) => find(key as string),
    has: (_, key) => key in actions || key in backend.getData(),
    ownKeys: () => [...new Set([...Object.keys(backend.getData()), ...Object.keys(actions)])],
    getOwnPropertyDescriptor: (_, key) =>
      key in actions || key in backend.getData()
        ? { value: find(key as string), enumerable: true, configurable: true }
        : undefined,
    set: () => false,
    deleteProperty: () => false,
    defineProperty: () => false,
  })
}
