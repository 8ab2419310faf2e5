import { bindStore, draftMiddleware, PersistStorage } from '@pages/stores'
import type { ExamPaper } from '../paper/examQuestion'

/** The exam that runs. */
export interface ExamInfo {
  examUid: string
  paperUid: string
  paperName: string
  /** Seconds since 1970, as is `endTime`. */
  startTime: number
  endTime: number
  /** Seconds. */
  duration: number
  teachingUid: string
  classUid?: string
  className?: string
  studentNum?: number
}

/** What the teacher has chosen for the next exam. */
interface ExamsFormInfo {
  paperUid?: string | null
  paperName?: string
  /** Seconds. */
  duration?: number
}

interface StartExams {
  /** The stored papers. */
  resources: ExamPaper[]
  /** The papers are loaded again when it changes. */
  refreshTag: number
  examsFormInfo: ExamsFormInfo | null
  examsInfo: ExamInfo | null
  /** The dialog that starts an exam and shows the running one. */
  settingsModalVisible: boolean
  clear(): void
  refreshResource(): void
  /** Forgets an exam whose time is over. */
  checkHasIngExams(): void
}

export const nowInSeconds = () => Math.floor(Date.now() / 1000)

/** The running exam outlives the app. */
export const startExamsCacheStorage = bindStore<StartExams>(
  new PersistStorage({
    name: 'start_exams_cache_storage',
    noCacheProps: ['settingsModalVisible', 'examsFormInfo'],
  }),
  draftMiddleware((store) => ({
    resources: [],
    refreshTag: 0,
    examsFormInfo: null,
    examsInfo: null,
    settingsModalVisible: false,

    clear: () => store.set({ resources: [], examsFormInfo: null }),
    refreshResource: () => store.set({ refreshTag: (store.get().refreshTag ?? 0) + 1 }),
    checkHasIngExams() {
      const { examsInfo } = store.get()
      const now = nowInSeconds()
      if (examsInfo && (now < examsInfo.startTime || now >= examsInfo.endTime)) store.set({ examsInfo: null })
    },
  })),
)
