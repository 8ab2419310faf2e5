import { createCrossWindowStore, draftMiddleware, MemoryStorage } from '@pages/stores'
import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { DeviceControlStore } from '@pages/stores/device-control'
import { GlobalStore } from '@pages/stores/global'
import { SettingsStore } from '@pages/stores/settings'
import { DiscussionBoardStore } from '../discussion'
import { InteractionStore } from '../interaction'

/** What the windows of the teaching toolbar tell each other; forgotten with the app. */
const TeachingBarStore = createCrossWindowStore<Record<string, unknown>>(
  { storageKey: 'teaching-bar-storage', storageCreator: () => new MemoryStorage() },
  draftMiddleware(() => ({})),
)

/** Every store that windows share. The host page mounts them all before it opens the first window. */
export const crossWindowStores = [
  GlobalStore,
  SettingsStore,
  DeviceControlStore,
  TeachingBarStore,
  InteractionStore,
  CrossTeachingStore,
  DiscussionBoardStore,
]
