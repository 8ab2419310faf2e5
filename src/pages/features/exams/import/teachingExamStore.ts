import { GatewayClient } from '@pages/gateway'
import { bindStore, draftMiddleware, LocalCacheStorage, PersistStorage } from '@pages/stores'

/** A Word file that shows how questions are written. */
export interface ExamSample {
  paperName: string
  /** Empty: there is nothing to download. */
  paperUrl: string
}

interface TeachingExams {
  examsSampleList: ExamSample[]
  fetchExamsSampleList(): Promise<void>
}

export const teachingExamStore = bindStore<TeachingExams>(
  new PersistStorage({ name: 'teaching_exam_storage', cacheStorage: () => new LocalCacheStorage() }),
  draftMiddleware((store) => ({
    examsSampleList: [],

    async fetchExamsSampleList() {
      try {
        const path = '/quendal-gateway/teaching/exam/v1/paper/template/info'
        store.set({ examsSampleList: await GatewayClient.get<ExamSample[]>(path, null, { expects: 'list' }) })
      } catch {
        // The client has told the teacher; the samples known so far stay.
      }
    },
  })),
)

/** Until the cloud has named its own. */
export const builtInSamples: ExamSample[] = [
  { paperName: 'Dravo批量上传习题示例一.docx', paperUrl: '' },
  { paperName: 'Dravo批量上传习题示例二.docx', paperUrl: '' },
]
