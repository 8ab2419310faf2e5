import { useEffect } from 'react'
import { getExamsNoticeId, TeachingNoticeType } from '@pages/classroom'
import { runningClass } from '@pages/features/teaching/devices'
import { GlobalStore } from '@pages/stores/global'

export const openRunningExam = () => runningClass.exams.set({ settingsModalVisible: true })

/** Says that an exam runs for as long as it does. */
export function useExamNotice() {
  useEffect(() => {
    const { exams } = runningClass
    const { pushTeachingNotice, removeTeachingNotice } = GlobalStore.get()
    const id = getExamsNoticeId()
    function tell() {
      if (!exams.get().examsInfo) return removeTeachingNotice(id)
      const message = '考试中, 可前往查看考试进度或手动结束考试'
      pushTeachingNotice({ id, type: TeachingNoticeType.exams, message, noClosed: true })
    }
    tell()
    return exams.onChange(tell)
  }, [])
}
