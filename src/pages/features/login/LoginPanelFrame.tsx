import { WindowKey } from '@shared/window-keys'
import type { ReactNode } from 'react'
import { Layout, LogoHeader, Modal } from '@pages/ui-kit'
import { LoginIllustration } from './LoginIllustration'
import styles from './LoginPanelFrame.module.css'

/** Fills the login window: its title bar, a picture, and the panel beside it. */
export function LoginPanelFrame({ width = 640, children }: { width?: number; children: ReactNode }) {
  return (
    <Modal open header={null} mask={false} width={width} bodyClassName={styles.frame} contentClassName={styles.content}>
      <Layout.Toolbar windowKey={WindowKey.login} left={<LogoHeader />} dragWay="css" canMinimize={false} />
      <main className={styles.main}>
        <LoginIllustration />
        {children}
      </main>
    </Modal>
  )
}
