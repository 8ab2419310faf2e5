export * from './kit'
export { createCrossWindowStore } from './createCrossWindowStore'
export type {
  BoundStore,
  CrossWindowStore,
  EqualityTest,
  PersistCache,
  StoreApi,
  StoreBackend,
  StoreCreator,
  StoreRecord,
} from './types'
