import styles from './IpRangeSearchBar.module.css'

export function DeviceCountLabel({ count, selectedCount }: { count: number; selectedCount: number }) {
  if (count === 0) return null
  return (
    <span className={styles.count}>
      共{count}台，<span className={styles.selected}>已选{selectedCount}台</span>
    </span>
  )
}
