import styles from './NameList.module.css'

/** How many students there are behind a figure, and who. */
export const NameList = ({ label, names }: { label: string; names: string[] }) => (
  <>
    {label}（{names.length}人）
    <div className={styles.names}>{names.join('、')}</div>
  </>
)
