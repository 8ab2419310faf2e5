import { TeachingNoticeType } from '@pages/classroom'
import { bindStore, MemoryStorage } from '@pages/stores'
import type { DelayRow } from './delayRows'
import type { ProblemRow } from './deviceProblems'

export interface DetectResult {
  deviceQuestions: ProblemRow[]
  networkQuestions: ProblemRow[]
  delayDevices: DelayRow[]
}

interface EnvDetectState {
  envDetectModalState: {
    visible: boolean
    /** Shows what is known, without waiting for the next findings. */
    immediateShow: boolean
    /** The tab that is open first. */
    envDetectNoticeType: TeachingNoticeType
  }
  detectResult: DetectResult
  /** Findings have come since the dialog was opened. */
  hasGotNextResult: boolean
  openModal(immediateShow: boolean, type?: TeachingNoticeType): void
  closeModal(): void
  updateResult(result: Partial<DetectResult>): void
}

/** What is wrong in the room of the running class. */
export const envDetectStore = bindStore<EnvDetectState>(new MemoryStorage(), (store) => ({
  envDetectModalState: { visible: false, immediateShow: false, envDetectNoticeType: TeachingNoticeType.offline },
  detectResult: { deviceQuestions: [], networkQuestions: [], delayDevices: [] },
  hasGotNextResult: false,
  openModal: (immediateShow, envDetectNoticeType = TeachingNoticeType.offline) =>
    store.set({ envDetectModalState: { visible: true, immediateShow, envDetectNoticeType } }),
  closeModal: () => store.set({ envDetectModalState: { ...store.get().envDetectModalState, visible: false } }),
  updateResult: (result) => store.set({ detectResult: { ...store.get().detectResult, ...result } }),
}))
