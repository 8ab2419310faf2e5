import { Buttons } from './Buttons'
import { Choices } from './Choices'
import { Dialogs } from './Dialogs'
import styles from './Gallery.module.css'
import { Icons } from './Icons'
import { Inputs } from './Inputs'
import { TitleBars } from './TitleBars'
import { Views } from './Views'

/** Every control of the kit in its states, to be looked at after a change. */
export function Gallery() {
  return (
    <main className={styles.gallery}>
      <Buttons />
      <Inputs />
      <Choices />
      <Dialogs />
      <TitleBars />
      <Views />
      <Icons />
    </main>
  )
}
