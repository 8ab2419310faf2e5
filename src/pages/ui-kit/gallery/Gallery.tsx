import styles from './Gallery.module.css'
import { Icons } from './Icons'

/** Every control of the kit in its states, to be looked at after a change. */
export function Gallery() {
  return (
    <main className={styles.gallery}>
      <Icons />
    </main>
  )
}
