import {
  getDelayNoticeId,
  getOfflineNoticeId,
  getPreemptStudentRecordsId,
  getunJoinStudentNoticeId,
  type TeachingNotice,
} from '@pages/classroom'
import { NoticeCarousel } from '@pages/features/shared'
import { GlobalStore } from '@pages/stores/global'
import { NoticeIcon, SuccessIcon } from '@pages/ui-kit'
import { renderTeachingNotice } from './renderTeachingNotice'
import styles from './TeachingNoticeBar.module.css'
import { isEverybodyHere, useTeachingNotices } from './useTeachingNotices'

const urgentIds = [getDelayNoticeId(), getOfflineNoticeId(), getunJoinStudentNoticeId(), getPreemptStudentRecordsId()]

function teachingNoticeIcon({ id, message }: TeachingNotice) {
  if (isEverybodyHere(message)) return <SuccessIcon className={styles.good} />
  return urgentIds.includes(id) ? <NoticeIcon className={styles.urgent} /> : undefined
}

/** What the room needs from the teacher now. */
export const TeachingNoticeBar = () => (
  <NoticeCarousel
    className={styles.bar}
    data={useTeachingNotices()}
    renderNotice={renderTeachingNotice}
    renderIcon={teachingNoticeIcon}
    onClose={({ id }) => GlobalStore.get().removeTeachingNotice(id, true)}
  />
)
