import styles from './FieldLabel.module.css'

/** Names a field that can't stay empty. */
export const FieldLabel = ({ text }: { text: string }) => (
  <div className={styles.label}>
    <span className={styles.mark}>*</span>
    {text}
  </div>
)
