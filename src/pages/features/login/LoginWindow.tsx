import { WindowKey } from '@shared/window-keys'
import { AppEnvConfig } from '@pages/gateway'
import { LoginClient } from '@pages/channels'
import { withWindowProvider } from '@pages/window-system'
import { completeLogin } from './completeLogin'
import { LoginPanel } from './LoginPanel'
import { LoginPanelFrame } from './LoginPanelFrame'
import { appCode } from './loginWay'

LoginClient.bindUrl(AppEnvConfig.servers.user.url)

function LoginWindow() {
  return (
    <LoginPanelFrame width={800}>
      <LoginPanel oriSys={appCode} onSuccess={completeLogin} />
    </LoginPanelFrame>
  )
}

export default withWindowProvider(WindowKey.login)(LoginWindow)
