import { useEffect, useState } from 'react'
import { LoggerClient, MervikClient } from '@pages/channels'
import { GlobalStore } from '@pages/stores/global'
import { Button, ToolIcon } from '@pages/ui-kit'
import { useCurrentWindow } from '@pages/window-system'
import type { LoginWayProps } from '../loginWay'
import { NoLoginRoomPage } from '../room-choice/NoLoginRoomPage'
import { QrCodeLogin } from './QrCodeLogin'
import styles from './ScanLoginPage.module.css'

/** The QR code, and behind it the way to teach without an account. */
export function ScanLoginPage(props: LoginWayProps) {
  const { extraState } = useCurrentWindow<{ enterNoLoginInitialPage?: boolean }>()
  const [isChoosingRoom, setChoosingRoom] = useState(Boolean(extraState?.enterNoLoginInitialPage))
  useEffect(() => void GlobalStore.get().fetchBindingUnitInfo(), [])

  function chooseRoom() {
    MervikClient.push('teaching_mode', { login_tea_pre: 'C' })
    LoggerClient.info('enterNoLoginMode')
    setChoosingRoom(true)
  }

  if (isChoosingRoom) return <NoLoginRoomPage onBack={() => setChoosingRoom(false)} />
  return (
    <div className={styles.page}>
      <h1 className={styles.title}>扫码登录</h1>
      <QrCodeLogin {...props} />
      <div className={styles.safe}>
        <ToolIcon name="shield-check" active className={styles.shield} />
        手机扫码，安全防盗
      </div>
      <div className={styles.how}>请使用 微信或Vellorax 扫一扫登录</div>
      <Button type="link" className={styles.noLogin} onClick={chooseRoom}>
        免登录进入
      </Button>
    </div>
  )
}
