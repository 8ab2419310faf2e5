import { WindowKey } from '@shared/window-keys'
import { GlobalStore } from '@pages/stores/global'
import { Layout, Modal, ProductLogo } from '@pages/ui-kit'
import { withWindowProvider } from '@pages/window-system'
import styles from './AboutWindow.module.css'
import { CheckUpdateLink } from './CheckUpdateLink'

function AboutWindow() {
  return (
    <Modal open header={null} mask={false} width={548} bodyClassName={styles.window} contentClassName={styles.content}>
      <Layout.Toolbar
        windowKey={WindowKey.aboutus}
        left={<Layout.Header.Title title="关于我们" />}
        dragWay="css"
        canMinimize={false}
        headerClassName={styles.bar}
      />
      <AboutInfo />
      <footer className={styles.notice}>
        {globalThis.GLOBAL_VARS?.notices.legal.map((line) => (
          <div key={line}>{line}</div>
        ))}
      </footer>
    </Modal>
  )
}

function AboutInfo() {
  const version = GlobalStore(({ device }) => device.serviceVersion)
  return (
    <div className={styles.info}>
      <ProductLogo className={styles.logo} />
      <div className={styles.name}>DravoMirabol</div>
      <div className={styles.version}>版本号：V{version}</div>
      <CheckUpdateLink version={version} />
    </div>
  )
}

export default withWindowProvider(WindowKey.aboutus)(AboutWindow)
