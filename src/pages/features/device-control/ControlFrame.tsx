import type { ReactNode } from 'react'
import { WindowKey } from '@shared/window-keys'
import { Layout } from '@pages/ui-kit'
import styles from './ControlFrame.module.css'

interface ControlFrameProps {
  title: string
  /** Tools beside the title. */
  tools?: ReactNode
  /** Instead of closing the window. */
  onClose?: () => void
  footer: ReactNode
  children: ReactNode
}

/** What the views of the window have in common. */
export function ControlFrame({ title, tools, onClose, footer, children }: ControlFrameProps) {
  return (
    <div className={styles.frame}>
      <Layout.Toolbar
        windowKey={WindowKey.control}
        left={<Layout.Header.Title title={title} />}
        toolExtend={tools}
        canMinimize={false}
        closeClick={onClose}
        headerClassName={styles.bar}
      />
      <div className={styles.content}>{children}</div>
      <footer className={styles.footer}>{footer}</footer>
    </div>
  )
}
