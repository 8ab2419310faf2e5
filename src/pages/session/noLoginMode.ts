import { globalMessageWindowKey, WindowKey } from '@shared/window-keys'
import { uuid } from '@shared/registry'
import type { AccNode } from './accNode'
import { onHostPage } from './onHostPage'
import type { PartingMessage, SessionTools } from './sessionTools'
import type { TeachingWindows } from './teachingWindows'

/** Teaching on the school's own network, without an account. */
export function createNoLoginMode(tools: SessionTools, { clickApp }: TeachingWindows, accNode: AccNode) {
  const { store, windows } = tools
  const clearAppMode = () => store.get().clearAppUseMode()

  /** The login window has done its work. */
  const leaveLoginWindow = onHostPage(tools, 'session-leave-login-window', () => {
    windows.close(WindowKey.login)
    clickApp()
  })

  let partingMessage: PartingMessage | undefined

  /**
   * Closes every window but the global messages, and starts again at the login. A message for the teacher would go with
   * the window that shows it, so the login window shows it.
   */
  const exitNoLoginMode = onHostPage(
    tools,
    'session-exit-no-login-mode',
    (enterNoLoginInitialPage: boolean, message?: PartingMessage) => {
      clearAppMode()
      partingMessage = message
      windows.closeAll(true, [globalMessageWindowKey])
      windows.show(WindowKey.login, { enterNoLoginInitialPage })
    },
  )
  const takePartingMessage = onHostPage(tools, 'session-take-parting-message', () => {
    const message = partingMessage
    partingMessage = undefined
    return message
  })

  function startClass() {
    const { clearInClassInfo, selectedGroupInfo } = store.get()
    clearInClassInfo()
    store.set({
      inClassInfo: {
        teachingUid: uuid(),
        classInfo: {},
        students: [],
        groupInfo: selectedGroupInfo!,
        teachingDuration: 0,
      },
    })
    void accNode.regist()
  }

  return {
    clearAppMode,
    exitNoLoginMode,
    leaveLoginWindow,
    takePartingMessage,
    /** With `withClass` a class starts at once in the selected room. */
    enterNoLoginMode(withClass = false) {
      store.get().setNoLoginMode()
      if (withClass) startClass()
      void leaveLoginWindow()
    },
  }
}

export type NoLoginMode = ReturnType<typeof createNoLoginMode>
