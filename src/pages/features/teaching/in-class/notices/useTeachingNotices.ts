import { useEffect } from 'react'
import {
  getPreemptStudentRecordsId,
  getunJoinStudentNoticeId,
  PreemptRecordStatus,
  TeachingNoticeType,
} from '@pages/classroom'
import { useStudentAttendance } from '@pages/features/teaching/class-choice/useStudentAttendance'
import { sameValue } from '@pages/stores'
import { GlobalStore } from '@pages/stores/global'
import { useExamNotice } from './runningExam'

/** Names that somebody else has taken, and that the teacher has not dealt with. */
export const usePendingPreemptions = () =>
  GlobalStore((state) => state.preemptStduentRecords.filter(({ status }) => status !== PreemptRecordStatus.done))

/** The notices of the class. Those on who is there are kept up to date here. */
export function useTeachingNotices() {
  useAttendanceNotice()
  usePreemptionNotice()
  useExamNotice()
  return GlobalStore((state) => state.teachingNotices, sameValue)
}

export const isEverybodyHere = (message: string) => message.includes('全部到齐')

function useAttendanceNotice() {
  const { joinedStudents, unJoinStudents } = useStudentAttendance()
  const missing = unJoinStudents.length
  const total = joinedStudents.length + missing
  useEffect(() => {
    if (total === 0) return
    GlobalStore.get().pushTeachingNotice({
      id: getunJoinStudentNoticeId(),
      type: TeachingNoticeType.unJoinStudent,
      message:
        missing === 0 ? `${total}位学生全部到齐，可以开始上课啦` : `学生正在陆续进入课堂，还有${missing}位未进入`,
    })
  }, [missing, total])
}

function usePreemptionNotice() {
  const count = usePendingPreemptions().length
  useEffect(() => {
    const { pushTeachingNotice, removeTeachingNotice } = GlobalStore.get()
    const id = getPreemptStudentRecordsId()
    if (count === 0) return removeTeachingNotice(id)
    const message = `${count}位学生的姓名被抢占，请您处理`
    pushTeachingNotice({ id, type: TeachingNoticeType.preemptStudent, message })
  }, [count])
}
