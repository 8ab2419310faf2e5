import { bindStore, draftMiddleware, MemoryStorage } from '@pages/stores'

/** A past exam as the cloud lists it. */
export interface ExamRecord {
  examUid: string
  examName: string
  /** Students who took it. */
  studentNum?: number
  /** Seconds since 1970, as is `endTime`. */
  startTime: number
  endTime: number
}

interface ExamRating {
  ratingModalVisible: boolean
  /** The exam whose scores are shown; null: the list of past exams. */
  examsInfo: Pick<ExamRecord, 'examUid'> | null
  clear(): void
}

export const examRatingStore = bindStore<ExamRating>(
  new MemoryStorage(),
  draftMiddleware((store) => ({
    ratingModalVisible: false,
    examsInfo: null,
    clear: () => store.set({ examsInfo: null }),
  })),
)
