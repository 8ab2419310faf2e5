import type { ReactNode } from 'react'
import styles from './FieldLabel.module.css'

/** Names a field that can't stay empty. */
export const FieldLabel = ({ text, children }: { text: string; children?: ReactNode }) => (
  <div className={styles.label}>
    <span className={styles.mark}>*</span>
    {text}
    {children}
  </div>
)
