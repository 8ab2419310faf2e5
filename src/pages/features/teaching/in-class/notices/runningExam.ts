import { useEffect } from 'react'
import { getExamsNoticeId, TeachingNoticeType } from '@pages/classroom'
import { GlobalStore } from '@pages/stores/global'
import type { StoreApi } from '@pages/stores/types'

interface RunningExam {
  examsInfo: { examUid: string } | null
  /** Opens the dialog of the exam. */
  settingsModalVisible: boolean
}

/** Where the exam pages keep the exam that runs. */
type RunningExamStore = Pick<StoreApi<RunningExam>, 'get' | 'onChange'> & {
  set(change: Pick<RunningExam, 'settingsModalVisible'>): void
}

let store: RunningExamStore | undefined

/** The main window hands it over before it shows the in-class page. */
export function provideRunningExam(exams: RunningExamStore) {
  store = exams
}

export const openRunningExam = () => store?.set({ settingsModalVisible: true })

/** Says that an exam runs for as long as it does. */
export function useExamNotice() {
  useEffect(() => {
    const exams = store
    if (!exams) return
    const { pushTeachingNotice, removeTeachingNotice } = GlobalStore.get()
    const id = getExamsNoticeId()
    function tell() {
      if (!exams!.get().examsInfo) return removeTeachingNotice(id)
      const message = '考试中, 可前往查看考试进度或手动结束考试'
      pushTeachingNotice({ id, type: TeachingNoticeType.exams, message, noClosed: true })
    }
    tell()
    return exams.onChange(tell)
  }, [])
}
