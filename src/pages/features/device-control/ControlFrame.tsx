import { type ReactNode, useLayoutEffect } from 'react'
import { WindowKey } from '@shared/window-keys'
import { SmallWindow } from '@pages/ui-kit'
import { unsaved } from './controlViews'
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
export function ControlFrame({ footer, children, ...bar }: ControlFrameProps) {
  useLayoutEffect(() => {
    unsaved.current = Boolean(bar.hasChanges)
    return () => void (unsaved.current = false)
  }, [bar.hasChanges])
  return (
    <SmallWindow windowKey={WindowKey.control} {...bar}>
      <div className={styles.content}>{children}</div>
      <footer className={styles.footer}>{footer}</footer>
    </SmallWindow>
  )
}
