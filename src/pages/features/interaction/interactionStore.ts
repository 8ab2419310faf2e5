import { createCrossWindowStore, draftMiddleware, IndexedDbCacheStorage, PersistStorage } from '@pages/stores'
import { createInteractionState } from './createInteractionState'

/** The question that the teacher puts to the class. Answers survive a crash of the app. */
export const InteractionStore = createCrossWindowStore(
  {
    storageKey: 'interaction-storage',
    storageCreator: () =>
      new PersistStorage({ name: 'interaction_storage', cacheStorage: () => new IndexedDbCacheStorage() }),
  },
  draftMiddleware(createInteractionState, { autoFreeze: false }),
)
