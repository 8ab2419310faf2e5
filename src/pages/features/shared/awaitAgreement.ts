import type { ConfirmHandle, ConfirmProps } from '@pages/ui-kit'

/**
 * Opens a question and tells whether the teacher agrees. `followReason` calls back once there is nothing left to decide;
 * then the question goes, and nobody has agreed. It returns what ends its listening.
 */
export const awaitAgreement = (
  openDialog: (question: ConfirmProps) => Pick<ConfirmHandle, 'destroy'>,
  question: ConfirmProps,
  followReason?: (handleEnd: () => void) => () => void,
) =>
  new Promise<boolean>((resolve) => {
    const dialog = openDialog({ ...question, onOk: () => answer(true), onCancel: () => answer(false) })
    const stopFollowing = followReason?.(() => {
      dialog.destroy()
      answer(false)
    })
    function answer(isAgreed: boolean) {
      stopFollowing?.()
      resolve(isAgreed)
    }
  })
