import type { ReactNode } from 'react'
import { isEverybodyHere } from './useTeachingNotices'
import {
  getDelayNoticeId,
  getExamsNoticeId,
  getHomeworkFinishId,
  getHomeworkNoticeId,
  getOfflineNoticeId,
  getPreemptStudentRecordsId,
  getunJoinStudentNoticeId,
  getWakeUpDeviceErrorId,
  type TeachingNotice,
} from '@pages/classroom'
import { envDetectStore } from '../environment-check/envDetectStore'
import { DeviceSelectionStore } from '../screen-wall/deviceSelectionStore'
import { HomeworkFinishedNotice, HomeworkNotice } from './HomeworkNotice'
import { LookButton } from './LookButton'
import { openRunningExam } from './runningExam'
import { wakeUpAgain } from './wakeUpAgain'

const lookAt = (message: string, onLook: () => void) => (
  <>
    {message}
    <LookButton onClick={onLook} />
  </>
)
const lookAtEnvironment = ({ message, type }: TeachingNotice) =>
  lookAt(message, () => envDetectStore.get().openModal(true, type))

const bodies: Record<string, (notice: TeachingNotice) => ReactNode> = {
  [getunJoinStudentNoticeId()]: ({ message }) =>
    isEverybodyHere(message)
      ? message
      : lookAt(message, () => DeviceSelectionStore.get().openUnJoinStudentDetailModal()),
  [getDelayNoticeId()]: lookAtEnvironment,
  [getOfflineNoticeId()]: lookAtEnvironment,
  [getPreemptStudentRecordsId()]: ({ message }) => lookAt(message, () => DeviceSelectionStore.get().openPreemptModal()),
  [getWakeUpDeviceErrorId()]: ({ message }) => lookAt(message, wakeUpAgain),
  [getExamsNoticeId()]: ({ message }) => lookAt(message, openRunningExam),
  [getHomeworkNoticeId()]: () => <HomeworkNotice />,
  [getHomeworkFinishId()]: ({ message }) => <HomeworkFinishedNotice message={message} />,
}

/** The text of a notice, and what can be done about it. */
export const renderTeachingNotice = (notice: TeachingNotice): ReactNode => bodies[notice.id]?.(notice) ?? notice.message
