import { onceClassEnds } from '@pages/features/shared/onceClassEnds'
import type { TeachingTools } from './teachingTools'

const answerTimeS = 60

/** Another teacher asks, through the cloud, to go on with the class that runs here. Without an answer it ends. */
export function answerTakeOverRequests(
  tools: TeachingTools,
  /** The question is seen in the main window, which may be hidden or covered. */
  keepInFront: (isNeeded: boolean) => void,
): () => void {
  const { store, iot, gateway, session, openDialog, showMessage } = tools
  let closeRequest: (() => void) | undefined

  const answer = (applyUid: string, word: 'pass' | 'unpass') =>
    gateway.post(`/quendal-gateway/room/teaching/v1/teaching/apply/${applyUid}/${word}`)

  const runningClass = () => store.get().inClassInfo?.teachingUid

  /** By now the teacher may have ended it and begun another one. */
  async function endClass(teachingUid?: string) {
    if (runningClass() === teachingUid) await session.endTeaching()
  }

  async function handOver(applyUid: string, teachingUid?: string) {
    try {
      await answer(applyUid, 'pass')
    } catch {
      return showMessage({ msg: '通过授课申请失败', type: 'error' })
    }
    await endClass(teachingUid)
  }

  async function keepClass(applyUid: string) {
    try {
      await answer(applyUid, 'unpass')
      showMessage({ msg: '继续授课申请成功', type: 'success' })
    } catch {
      showMessage({ msg: '继续授课申请失败', type: 'error' })
    }
  }

  function showRequest({ applyUid }: { applyUid: string }) {
    if (closeRequest) return
    const teachingUid = runningClass()
    let leftS = answerTimeS
    const cancelText = () => `结束授课 ${leftS}s`
    const countdown = setInterval(() => {
      leftS -= 1
      if (leftS > 0) return dialog.update({ cancelText: cancelText() })
      settle(() => void endClass(teachingUid))
    }, 1000)
    const dialog = openDialog({
      title: '该班级在异地发起授课，是否继续授课？',
      content: `若${answerTimeS}s内无应答，将自动结束授课`,
      cancelText: cancelText(),
      okText: '继续授课',
      onCancel: () => settle(() => void handOver(applyUid, teachingUid)),
      onOk: () => settle(() => void keepClass(applyUid)),
    })
    keepInFront(true)
    const stopListening = iot.onPull('thing.service.cancelApplyTeaching', () =>
      settle(() => showMessage({ msg: '对方取消授课申请' })),
    )
    const stopFollowing = onceClassEnds(() => closeRequest?.(), store)
    closeRequest = () => {
      closeRequest = undefined
      clearInterval(countdown)
      stopListening()
      stopFollowing()
      dialog.destroy()
      keepInFront(false)
    }
  }

  /** However a request ends, nothing of it stays behind. */
  function settle(consequence: () => void) {
    closeRequest?.()
    consequence()
  }

  const stopListening = iot.onPull('thing.service.applyTeaching', showRequest)
  return () => {
    stopListening()
    closeRequest?.()
  }
}
