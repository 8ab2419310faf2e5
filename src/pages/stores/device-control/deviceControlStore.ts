import { createCrossWindowStore, draftMiddleware, IndexedDbCacheStorage, PersistStorage } from '..'
import { createDeviceControl } from './createDeviceControl'

const name = 'mix_window_device_control_storage'

/** What student devices may run and visit, and what they have run all the same. */
export const DeviceControlStore = createCrossWindowStore(
  {
    storageKey: name,
    storageCreator: () => new PersistStorage({ name, cacheStorage: () => new IndexedDbCacheStorage() }),
  },
  draftMiddleware(createDeviceControl, { autoFreeze: false }),
)
