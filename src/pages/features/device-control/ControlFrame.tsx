import type { ReactNode } from 'react'
import { WindowKey } from '@shared/window-keys'
import { SmallWindow } from '@pages/ui-kit'
import styles from './ControlFrame.module.css'

interface ControlFrameProps {
  title: string
  /** Tools beside the title. */
  tools?: ReactNode
  /** Instead of closing the window. */
  onClose?: () => void
  /** Something was chosen or typed that isn't saved. */
  hasChanges?: boolean
  footer: ReactNode
  children: ReactNode
}

/** What the views of the window have in common. */
export const ControlFrame = ({ footer, children, ...bar }: ControlFrameProps) => (
  <SmallWindow windowKey={WindowKey.control} {...bar}>
    <div className={styles.content}>{children}</div>
    <footer className={styles.footer}>{footer}</footer>
  </SmallWindow>
)
