import { useEffect, useState } from 'react'
import { noLoginMode } from '@pages/session'
import { ToolIcon } from '@pages/ui-kit'
import { AccountLoginForm } from './account/AccountLoginForm'
import styles from './LoginPanel.module.css'
import type { LoginWayProps } from './loginWay'
import { ScanLoginPage } from './scan/ScanLoginPage'

/** The two ways to sign in. The corner leads from one to the other. */
export function LoginPanel(props: LoginWayProps) {
  const [mode, setMode] = useState<'qrcode' | 'account'>('qrcode')
  const [isAgreed, setAgreed] = useState(false)
  useEffect(() => noLoginMode.clearAppMode(), [])
  const isByCode = mode === 'qrcode'

  return (
    <section className={styles.panel}>
      <button
        type="button"
        className={styles.corner}
        title={isByCode ? '账号登录' : '扫码登录'}
        onClick={() => setMode(isByCode ? 'account' : 'qrcode')}
      >
        <ToolIcon name={isByCode ? 'user' : 'qr-code'} />
      </button>
      {isByCode ? (
        <ScanLoginPage {...props} />
      ) : (
        <AccountLoginForm {...props} isAgreed={isAgreed} onAgree={setAgreed} />
      )}
    </section>
  )
}
