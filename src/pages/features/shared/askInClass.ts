import { Confirm, type ConfirmProps } from '@pages/ui-kit'
import { onceClassEnds } from './onceClassEnds'

/** Asks about the running class. When that ends elsewhere, the question goes and nobody has agreed. */
export const askInClass = (question: ConfirmProps) =>
  new Promise<boolean>((resolve) => {
    const dialog = Confirm.info({ ...question, onOk: () => answer(true), onCancel: () => answer(false) })
    const stopFollowing = onceClassEnds(() => {
      dialog.destroy()
      answer(false)
    })
    function answer(isAgreed: boolean) {
      stopFollowing()
      resolve(isAgreed)
    }
  })
