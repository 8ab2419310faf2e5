import { Confirm, type ConfirmProps } from '@pages/ui-kit'

/**
 * Asks in a dialog whether the teacher agrees. `followReason` calls back once there is nothing left to decide; then the
 * question goes, and nobody has agreed. It returns what ends its listening.
 */
export const askTeacher = (question: ConfirmProps, followReason?: (handleEnd: () => void) => () => void) =>
  new Promise<boolean>((resolve) => {
    const dialog = Confirm.info({ ...question, onOk: () => answer(true), onCancel: () => answer(false) })
    const stopFollowing = followReason?.(() => {
      dialog.destroy()
      answer(false)
    })
    function answer(isAgreed: boolean) {
      stopFollowing?.()
      resolve(isAgreed)
    }
  })
