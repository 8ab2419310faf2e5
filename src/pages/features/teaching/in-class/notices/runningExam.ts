import { useEffect } from 'react'
import { getExamsNoticeId, TeachingNoticeType } from '@pages/classroom'
import { runningClass } from '@pages/features/teaching/devices'
import { GlobalStore } from '@pages/stores/global'

export const openRunningExam = () => runningClass.exams.set({ settingsModalVisible: true })

/** Says that this class has an exam, for as long as it runs. */
export function useExamNotice() {
  const classUid = GlobalStore(({ inClassInfo }) => inClassInfo?.classInfo.classUid)
  useEffect(() => {
    const { exams } = runningClass
    const { pushTeachingNotice, removeTeachingNotice } = GlobalStore.get()
    const id = getExamsNoticeId()
    let end: ReturnType<typeof setTimeout> | undefined
    function tell() {
      clearTimeout(end)
      const exam = exams.get().examsInfo
      const leftMs = exam && exam.classUid === classUid ? exam.endTime * 1000 - Date.now() : 0
      if (leftMs <= 0) return removeTeachingNotice(id)
      const message = '考试中, 可前往查看考试进度或手动结束考试'
      pushTeachingNotice({ id, type: TeachingNoticeType.exams, message, noClosed: true })
      end = setTimeout(tell, leftMs)
    }
    tell()
    const stopFollowing = exams.onChange(tell)
    return () => {
      clearTimeout(end)
      stopFollowing()
    }
  }, [classUid])
}
