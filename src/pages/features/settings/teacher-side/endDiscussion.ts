import { GlobalStore } from '@pages/stores/global'
import { DiscussionService } from '../../discussion'

/** Takes the discussion board away from the students and from the teacher. */
export function endDiscussion() {
  void DiscussionService.notifyStudentEndDiscussion(GlobalStore.get().getOnlineDevices())
  DiscussionService.end()
}
