import { GlobalStore } from '@pages/stores/global'
import { Confirm, type ConfirmProps } from '@pages/ui-kit'

/** Asks about the running class. When that ends elsewhere, the question goes and nobody has agreed. */
export const askInClass = (question: ConfirmProps) =>
  new Promise<boolean>((resolve) => {
    const teachingUid = () => GlobalStore.get().inClassInfo?.teachingUid
    const asked = teachingUid()
    const stopFollowing = GlobalStore.onChange(() => {
      if (teachingUid() === asked) return
      dialog.destroy()
      answer(false)
    })
    function answer(isAgreed: boolean) {
      stopFollowing()
      resolve(isAgreed)
    }
    const dialog = Confirm.info({ ...question, onOk: () => answer(true), onCancel: () => answer(false) })
  })
