import { InteractionStatus } from '@pages/classroom'
import type { StoreCreator } from '@pages/stores'
import { uuid } from '@shared/registry'
import { defaultOptions, optionLetters } from './optionLetters'

export interface InteractionAnswer {
  /** The student's, or the device's where no student is known. */
  uid: string
  studentName: string
  /** Option letters, as the student sent them. */
  answer: string[]
  /** Milliseconds from the start to the answer. */
  duration: number
}

/** A student to whom the card was sent. */
export interface InteractionTarget {
  uid: string
  teachingDeviceUid: string
  studentName: string
}

export interface InteractionInfo {
  status: InteractionStatus
  /** Names the interaction in every message, and the upload of its picture. */
  uid: string
  /** Letters from "A" on. */
  options: string[]
  /** In order of arrival. */
  students: InteractionAnswer[]
  totalStudents: InteractionTarget[]
  totalStudentNum: number
  /** When the card was sent, in milliseconds since the epoch. */
  startTime?: number
  /** The options that the teacher marked as correct. */
  answer?: string[]
}

export interface InteractionStoreState {
  interactionInfo: InteractionInfo | null
  createInteraction(): void
  /** Nothing once the interaction has ended. */
  updateInteraction(changes: Partial<InteractionInfo>): void
  clearInteration(): void
  /** The students have the card, or the teacher looks at what they answered. */
  hasBegun(): boolean
}

export const createInteractionState: StoreCreator<InteractionStoreState> = (store) => ({
  interactionInfo: null,
  createInteraction() {
    store.set({
      interactionInfo: {
        status: InteractionStatus.pending,
        uid: uuid(),
        options: optionLetters(defaultOptions),
        students: [],
        totalStudents: [],
        totalStudentNum: 0,
      },
    })
  },
  updateInteraction(changes) {
    const { interactionInfo } = store.get()
    if (interactionInfo) store.set({ interactionInfo: { ...interactionInfo, ...changes } })
  },
  hasBegun: () => (store.get().interactionInfo?.status ?? InteractionStatus.pending) !== InteractionStatus.pending,
  clearInteration: () => store.set({ interactionInfo: null }),
})
