import { GatewayClient } from '@pages/gateway'
import { createCrossWindowStore, draftMiddleware, IndexedDbCacheStorage, PersistStorage } from '..'
import { GlobalStore } from '../global'
import { createCrossTeaching } from './createCrossTeaching'

/** The rooms as the teacher has arranged them, and what runs on the side of a class. */
export const CrossTeachingStore = createCrossWindowStore(
  {
    storageKey: 'cross-teaching-storage',
    storageCreator: () =>
      new PersistStorage({
        name: 'cross_window_teaching_store',
        cacheStorage: () => new IndexedDbCacheStorage(),
        noCacheProps: ['deviceItems', 'clipboardSyncMessage'],
        // Every change of a device and every step of a drag writes.
        saveGapMs: 1000,
      }),
  },
  draftMiddleware(createCrossTeaching({ session: GlobalStore.get(), gateway: GatewayClient }), { autoFreeze: false }),
)
