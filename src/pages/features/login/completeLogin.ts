import { GatewayClient } from '@pages/gateway'
import { LoggerClient } from '@pages/channels'
import { deleteTeaching, fetchUserTeachingStatus, noLoginMode } from '@pages/session'
import { GlobalStore } from '@pages/stores/global'
import { Confirm, showMessage } from '@pages/ui-kit'
import { windowMessageChannel } from '@pages/window-system'
import { createLoginCompletion } from './createLoginCompletion'

const askToEndOtherClass = () =>
  new Promise<boolean>((resolve) => {
    Confirm.warn({
      title: '当前账号正在其他设备授课中',
      content: '若确定登录，将终止对方授课流程',
      okText: '确定登录',
      cancelText: '取 消',
      onOk: () => resolve(true),
      onCancel: () => resolve(false),
    })
  })

export const completeLogin = createLoginCompletion({
  store: GlobalStore,
  gateway: GatewayClient,
  logger: LoggerClient,
  fetchUserTeachingStatus,
  deleteTeaching,
  askToEndOtherClass,
  showError: (msg) => showMessage({ type: 'error', msg }),
  onLeave(handler) {
    window.addEventListener('pagehide', handler)
    return () => window.removeEventListener('pagehide', handler)
  },
  openApp() {
    windowMessageChannel.send('login-success')
    void noLoginMode.leaveLoginWindow()
  },
})
