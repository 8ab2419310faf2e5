/*
 * Frames the update content with a title bar. The minimise button and the handler given to
 * useCloseRequest are the same function, which hides the window rather than closing it and does
 * nothing while there is no current window.
 */
import type { ReactNode } from 'react'
import { Button, MinimizeIcon } from '@pages/ui-kit'
import { useCloseRequest, useCurrentWindow } from '@pages/window-system'
import styles from './ManualUpdateFrame.module.css'

/** Minimising hides the window; the update goes on. */
export function ManualUpdateFrame({ title, children }: { title: string; children: ReactNode }) {
  const { currentWindow } = useCurrentWindow()
  const hide = () => currentWindow?.hide()
  useCloseRequest(hide)
  return (
    <div className={styles.frame}>
      <div className={styles.bar}>
        {title}
        <Button type="text" title="最小化" className={styles.minimize} onClick={hide}>
          <MinimizeIcon />
        </Button>
      </div>
      <div className={styles.content}>{children}</div>
    </div>
  )
}
