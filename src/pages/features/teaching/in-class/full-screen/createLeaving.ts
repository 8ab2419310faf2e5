import { TeachingActivityType } from '@pages/classroom'
import type { ClassActivities } from '@pages/features/teaching/devices'
import type { ConfirmHandle, ConfirmProps } from '@pages/ui-kit'

interface LeavingTools {
  activities(): Pick<ClassActivities, 'getActivity' | 'endActivity'>
  openDialog(question: ConfirmProps): Pick<ConfirmHandle, 'destroy'>
  closeFullscreenPreview(): void
}

const { remoteControl, faceTime } = TeachingActivityType

/** Activities that don't go on without the student's large screen. */
const lost = [
  { type: remoteControl, content: '退出全屏后，对学生的远程控制也会结束' },
  { type: faceTime, content: '退出全屏后，语音通话也会结束' },
]

export function createLeaving({ activities, openDialog, closeFullscreenPreview }: LeavingTools) {
  let dialog: Pick<ConfirmHandle, 'destroy'> | undefined
  const forget = () => (dialog = undefined)
  function takeBack() {
    dialog?.destroy()
    forget()
  }

  /** Asks first when an activity would end with it. */
  function leave() {
    const ending = lost.find(({ type }) => activities().getActivity(type))
    if (!ending) return closeFullscreenPreview()
    dialog?.destroy()
    dialog = openDialog({
      title: '确认退出全屏？',
      content: ending.content,
      okText: '确认结束',
      cancelText: '取 消',
      onCancel: forget,
      onOk() {
        forget()
        activities().endActivity(ending.type)
        closeFullscreenPreview()
      },
    })
  }

  return {
    leave,
    isAsking: () => dialog !== undefined,
    /** Takes back the question, if it is there. */
    takeBack,
    pressEscape() {
      if (dialog) takeBack()
      else leave()
    },
  }
}
