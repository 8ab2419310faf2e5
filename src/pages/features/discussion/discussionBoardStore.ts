import { createCrossWindowStore, draftMiddleware, IndexedDbCacheStorage, PersistStorage } from '@pages/stores'
import { createDiscussionBoard } from './createDiscussionBoard'

/** The discussion of the running class, as every window sees it. It survives a restart of the app. */
export const DiscussionBoardStore = createCrossWindowStore(
  {
    storageKey: 'cross-teaching-discussion-board-storage',
    storageCreator: () =>
      new PersistStorage({
        name: 'teaching_discussion_board_storage',
        cacheStorage: () => new IndexedDbCacheStorage(),
      }),
  },
  draftMiddleware(createDiscussionBoard, { autoFreeze: false }),
)
