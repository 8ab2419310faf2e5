import { YkrClient } from '@pages/channels'
import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { GlobalStore } from '@pages/stores/global'
import { SettingsStore } from '@pages/stores/settings'
import { ChildWindowManager, type PageHandle } from '@pages/window-system'
import { WindowKey } from '@shared/window-keys'
import { createDiscussionService } from './createDiscussionService'
import { DiscussionBoardStore } from './discussionBoardStore'
import { discussionNewMessageEvent } from './discussionNewMessageEvent'

export const DiscussionService = createDiscussionService({
  board: DiscussionBoardStore,
  session: GlobalStore,
  isAllowed: () => SettingsStore.get().forTeachingSetting.discussionBoard,
  seatingItems: () => CrossTeachingStore.get().deviceItems,
  ykr: YkrClient,
  emitNewMessage: discussionNewMessageEvent.emitNewMessage,
  flashBoard() {
    const page = ChildWindowManager.getInstance().get(WindowKey.discussionBoard)?.getHandler() as PageHandle | undefined
    void page?.flashFrame(true)
  },
  closeBoard: () => ChildWindowManager.getInstance().close(WindowKey.discussionBoard),
  hostName: globalThis.GLOBAL_VARS?.hostName ?? '',
})
