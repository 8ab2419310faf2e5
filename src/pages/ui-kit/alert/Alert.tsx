import { useState, type ReactElement, type ReactNode } from 'react'
import { Button } from '../button/Button'
import { CloseIcon, NoticeIcon } from '../icons/kitIcons'
import { joinClasses } from '../joinClasses'
import styles from './Alert.module.css'

export interface AlertProps {
  message: ReactNode
  type?: 'warn' | 'info' | 'error' | 'success'
  showIcon?: boolean
  icon?: ReactElement
  closeable?: boolean
  className?: string
}

/** A notice in the page. Once closed it stays away for as long as the page shows its place. */
export function Alert({ message, type = 'warn', showIcon = true, icon, closeable = true, className }: AlertProps) {
  const [isClosed, setClosed] = useState(false)
  if (isClosed) return null
  return (
    <div className={joinClasses(styles.alert, styles[type], className)} role="alert">
      {showIcon && <span className={styles.icon}>{icon ?? <NoticeIcon />}</span>}
      <div className={styles.message}>{message}</div>
      {closeable && (
        <Button type="text" className={styles.close} title="关闭" onClick={() => setClosed(true)}>
          <CloseIcon />
        </Button>
      )}
    </div>
  )
}
