import type { ConfirmProps } from '@pages/ui-kit'
import { awaitAgreement } from './awaitAgreement'
import { openQuestion } from './openQuestion'

/** Asks in a dialog whether the teacher agrees, for as long as there is a reason to. */
export const askTeacher = (question: ConfirmProps, followReason?: Parameters<typeof awaitAgreement>[2]) =>
  awaitAgreement(openQuestion, question, followReason)
