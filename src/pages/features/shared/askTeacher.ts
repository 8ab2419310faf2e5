import { Confirm, type ConfirmProps } from '@pages/ui-kit'
import { awaitAgreement } from './awaitAgreement'

/** Asks in a dialog whether the teacher agrees, for as long as there is a reason to. */
export const askTeacher = (question: ConfirmProps, followReason?: Parameters<typeof awaitAgreement>[2]) =>
  awaitAgreement(Confirm.info, question, followReason)
