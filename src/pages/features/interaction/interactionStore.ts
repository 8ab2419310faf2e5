import { createCrossWindowStore, draftMiddleware, MemoryStorage } from '@pages/stores'
import { createInteractionState } from './createInteractionState'

/** The question that the teacher puts to the class; forgotten with the app. */
export const InteractionStore = createCrossWindowStore(
  { storageKey: 'interaction-storage', storageCreator: () => new MemoryStorage() },
  draftMiddleware(createInteractionState, { autoFreeze: false }),
)
