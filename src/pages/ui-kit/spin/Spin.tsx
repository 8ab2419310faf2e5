/*
 * Plain markup without props or state: the elements carry only classes, so look and movement rest
 * with the stylesheet, while `aria-busy` marks the area as loading.
 */
import { joinClasses } from '../joinClasses'
import styles from './Spin.module.css'

/** Four dots that turn while a small area loads. */
export function Spin() {
  return (
    <div className={joinClasses(styles.spin, styles['spin-spinning'])} aria-live="polite" aria-busy="true">
      <span className={joinClasses(styles['spin-dot'], styles['spin-dot-spin'])}>
        <i className={styles['spin-dot-item']} />
        <i className={styles['spin-dot-item']} />
        <i className={styles['spin-dot-item']} />
        <i className={styles['spin-dot-item']} />
      </span>
    </div>
  )
}
