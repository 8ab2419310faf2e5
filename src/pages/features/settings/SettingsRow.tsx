import type { ReactNode } from 'react'
import styles from './SettingsRow.module.css'

/** Rows that belong together. */
export function SettingsBlock({ children }: { children: ReactNode }) {
  return <div className={styles.block}>{children}</div>
}

interface SettingsRowProps {
  /** Absent: the row continues the one above. */
  title?: string
  children: ReactNode
}

export function SettingsRow({ title, children }: SettingsRowProps) {
  return (
    <div className={styles.row}>
      <div className={styles.title}>{title}</div>
      <div className={styles.control}>{children}</div>
    </div>
  )
}

/** `underCheckbox` aligns it with the checkbox's text. */
export function SettingsHint({ underCheckbox = true, children }: { underCheckbox?: boolean; children: ReactNode }) {
  return (
    <div className={styles.hint} style={{ paddingLeft: underCheckbox ? 25 : 0 }}>
      {children}
    </div>
  )
}
