import type { ReactNode } from 'react'
import { Header } from './Header'
import styles from './SmallWindow.module.css'
import { WindowToolbar } from './WindowToolbar'

interface SmallWindowProps {
  windowKey: string
  title: string
  /** Tools beside the title. */
  tools?: ReactNode
  canClose?: boolean
  /** Instead of closing the window. */
  onClose?: () => void
  hasChanges?: boolean
  children: ReactNode
}

/** The page of a window that stands beside the main one: a grey bar with its title, the rest white. */
export const SmallWindow = ({ windowKey, title, tools, canClose, onClose, hasChanges, children }: SmallWindowProps) => (
  <div className={styles.window}>
    <WindowToolbar
      windowKey={windowKey}
      left={<Header.Title title={title} />}
      toolExtend={tools}
      canMinimize={false}
      canClose={canClose}
      closeClick={onClose}
      hasChanges={hasChanges}
      headerClassName={styles.bar}
    />
    {children}
  </div>
)
