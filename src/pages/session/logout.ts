import type { ClassEnd } from './endTeaching'
import type { NoLoginMode } from './noLoginMode'
import type { PartingMessage, SessionTools } from './sessionTools'

export interface LogoutOptions {
  /** Ask before a running class ends, and tell when it is done. */
  msg?: boolean
  /** The cloud no longer knows the teacher: the class ends on this computer only, without a question. */
  tokenInValid?: boolean
  /** The login window opens on its page of rooms. */
  enterNoLoginInitialPage?: boolean
  /** What the login window tells the teacher. */
  reason?: string
}

export function createLogout(
  { store, accDownload, accUpload, logger, messages, services, ask }: SessionTools,
  { endTeaching }: Pick<ClassEnd, 'endTeaching'>,
  { exitNoLoginMode }: Pick<NoLoginMode, 'exitNoLoginMode'>,
) {
  const resetTeachingActivityLeading = () => store.set({ teachingActivityLeading: { lessonActivity: true } })

  const askToEndClass = () =>
    ask({
      title: '当前账户正在授课中',
      content: '若确定退登，将终止授课流程',
      okText: '退出登录',
      cancelText: '取 消',
    })

  function forgetTeacher() {
    messages
      .invoke('ScreenSharingChannelEvent-logout')
      .catch((error: unknown) => logger.error('[doLogout], unregister VxScreenSharing error', error))
    store.get().clearFileStorage()
    accDownload.clearRecords()
    accUpload.clearRecords()
    services.clearCloudFiles?.()
    resetTeachingActivityLeading()
    store.get().cleanUserInfo()
  }

  async function logout({
    msg = true,
    tokenInValid = false,
    enterNoLoginInitialPage = false,
    reason,
  }: LogoutOptions = {}): Promise<void> {
    try {
      const { isTeaching, isNoLoginMode, userInfo, followTeacher } = store.get()
      const isSameTeacher = followTeacher()
      if (msg && !tokenInValid && isTeaching() && !(await askToEndClass())) throw new Error('canceled')
      if (!tokenInValid) await endTeaching()
      else if (isTeaching() && !isNoLoginMode()) await endTeaching(true)
      // While the class ends, another request may have signed the teacher out.
      if (!userInfo || !isSameTeacher()) return

      forgetTeacher()
      logger.info('logout')
      const message: PartingMessage | undefined = msg
        ? { msg: '退登成功', type: 'success' }
        : reason
          ? { msg: reason }
          : undefined
      await exitNoLoginMode(enterNoLoginInitialPage, message)
    } catch {
      logger.info('[doLogout:error]', 'fail')
    }
  }

  return { logout, resetTeachingActivityLeading }
}
