import { Confirm, type ConfirmProps } from '@pages/ui-kit'

/** Asks in a dialog whether the teacher agrees. */
export const askTeacher = (question: ConfirmProps) =>
  new Promise<boolean>((resolve) => {
    Confirm.info({ ...question, onOk: () => resolve(true), onCancel: () => resolve(false) })
  })
