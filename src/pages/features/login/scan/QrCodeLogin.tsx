import { useEffect, useMemo, useState } from 'react'
import { LoginClient, MervikClient } from '@pages/channels'
import { RefreshIcon } from '@pages/ui-kit'
import type { LoginWayProps } from '../loginWay'
import { createQrLogin, QrCodeStatus, type QrView } from './createQrLogin'
import styles from './QrCodeLogin.module.css'
import { QrPicture } from './QrPicture'

const canScan = (status: QrCodeStatus) => status === QrCodeStatus.valid || status === QrCodeStatus.success

export function QrCodeLogin(props: LoginWayProps) {
  const { status, data, message, oprText, fetchCode } = useQrLogin(props)
  return (
    <div className={styles.frame}>
      <QrPicture text={data?.url} />
      {status === QrCodeStatus.loading && <div className={styles.mask} />}
      {status !== QrCodeStatus.loading && !canScan(status) && (
        <button type="button" className={styles.mask} onClick={() => void fetchCode()}>
          <RefreshIcon className={styles.refresh} />
          <span>{message}</span>
          <span>{oprText}</span>
        </button>
      )}
    </div>
  )
}

function useQrLogin({ oriSys, onSuccess }: LoginWayProps) {
  const [view, setView] = useState<QrView>({ status: QrCodeStatus.loading })
  const login = useMemo(() => {
    // The code stays on screen under its mask.
    const onChange = (change: QrView) => setView(({ data }) => ({ data, ...change }))
    return createQrLogin({ login: LoginClient, mervik: MervikClient, oriSys, onSuccess, onChange })
  }, [oriSys, onSuccess])
  useEffect(() => {
    login.open()
    return login.close
  }, [login])
  return { ...view, fetchCode: login.fetchCode }
}
