import { ChildWindowManager, type ManagedPage } from '@pages/window-system/ChildWindowManager'
import { isParentWindow } from '@pages/window-system/pageRelations'
import { bindStore } from './kit'
import type { CrossWindowStore, StorageDescriptor, StoreBackend, StoreCreator, StoreMode } from './types'

/**
 * A store that all windows share. Its state lives in the host page, which creates it when it loads the store's module
 * and mounts it before it opens a window. The actions in the state run there too, whoever calls them.
 */
export function createCrossWindowStore<State extends object>(
  { storageKey, storageCreator }: StorageDescriptor,
  creator: StoreCreator<State>,
  mode?: StoreMode,
  page = globalThis as ManagedPage,
): CrossWindowStore<State> {
  const isHostPage = isParentWindow(page as Window)
  const manager = ChildWindowManager.getInstance(page)

  const createBackend = () => {
    const backend = storageCreator()
    manager.addStorage(storageKey, backend)
    return backend
  }
  const findBackend = (): StoreBackend => {
    const backend = manager.getStorage(storageKey)
    if (backend?.initialized()) return backend
    throw new Error(
      "child window cannout use globalStorage because it does not mounted，Please use 'mount()' to mount globalStorage in mix-window",
    )
  }
  const backend = isHostPage ? (manager.getStorage(storageKey) ?? createBackend()) : findBackend()

  return Object.assign(bindStore(backend, creator, { groupId: page.__cKey__, mode, serialization: true }), {
    async mount() {
      if (!isHostPage) throw new Error("'mount' method can only be called in mix-window")
      await backend.waitInitialed()
    },
  })
}
