import styles from './ClassChoiceSkeleton.module.css'

const blocks = (count: number, className: string) =>
  Array.from({ length: count }, (_, index) => <div key={index} className={className} />)

/** Grey blocks where the classes will be. */
export const ClassChoiceSkeleton = () => (
  <div className={styles.page} aria-busy="true">
    <div className={styles.row}>
      <div className={styles.room} />
      <div className={styles.search} />
    </div>
    <div className={styles.title} />
    <div className={styles.tiles}>{blocks(10, styles.tile)}</div>
    <div className={styles.groups}>{blocks(3, styles.group)}</div>
    <div className={styles.footer}>
      <div className={styles.button} />
    </div>
  </div>
)
