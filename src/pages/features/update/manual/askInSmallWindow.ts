import { AppUpdaterClient } from '@pages/channels'
import { Confirm, type ConfirmHandle } from '@pages/ui-kit'
import type { ChildWindowObject } from '@pages/window-system'
import styles from './askInSmallWindow.module.css'

/** The window shows nothing but the dialog. */
export const fillingWindow = {
  mask: false,
  width: '100%',
  bodyClassName: styles.dialog,
  contentClassName: styles.content,
  wrapClassName: styles.question,
}

interface Question {
  height: number
  title: string
  content: string
  retry: () => void
}

/** Fits the window to the question, and back to its size when the update goes on. */
export function askInSmallWindow(currentWindow: ChildWindowObject, { height, title, content, retry }: Question) {
  const { width: formerWidth, height: formerHeight } = currentWindow.getRect()
  const restoreSize = () => void currentWindow.setSize(formerWidth, formerHeight)
  let dialog: ConfirmHandle | undefined
  let isTakenBack = false

  void currentWindow.setSize(420, height).then(() => {
    if (isTakenBack) return
    // The update may have gone on in the background.
    currentWindow.show()
    dialog = Confirm.warn({
      ...fillingWindow,
      title,
      content,
      okText: '重 试',
      cancelText: '以后再说',
      onOk() {
        restoreSize()
        retry()
      },
      onCancel() {
        void AppUpdaterClient.disableCurrentLatestVersionNotification()
        currentWindow.close()
      },
    })
  })
  return {
    destroy() {
      isTakenBack = true
      dialog?.destroy()
      restoreSize()
    },
  }
}
