import { DiscussionService } from '@pages/features/discussion'
import { IconButton } from '@pages/features/shared'
import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { GlobalStore } from '@pages/stores/global'
import { ChildWindowManager } from '@pages/window-system'
import { WindowKey } from '@shared/window-keys'

export const DiscussionButton = () => (
  <IconButton iconName="chats-circle" onClick={openDiscussion}>
    讨论
  </IconButton>
)

function openDiscussion() {
  ChildWindowManager.getInstance().show(WindowKey.discussionBoard)
  DiscussionService.updateGroups(CrossTeachingStore.get().getGroupDeviceItem())
  DiscussionService.notifyStudentStartDiscussion(GlobalStore.get().getOnlineDevices())
}
