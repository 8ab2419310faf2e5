import { WindowKey } from '@shared/window-keys'
import { YkrClient } from '../../../channels'
import { GlobalStore } from '../../../stores/global'
import { ChildWindowManager } from '../../../window-system'

/** Takes the discussion board away from the students and from the teacher. */
export function endDiscussion() {
  const uids = GlobalStore.get()
    .getOnlineDevices()
    .map(({ teachingDeviceUid }) => teachingDeviceUid)
  // A device that doesn't hear it is told when it next comes online.
  if (uids.length > 0) YkrClient.forwardToStudent('teacher.discussion.end', uids, {}).catch(() => {})
  ChildWindowManager.getInstance().close(WindowKey.discussionBoard)
}
