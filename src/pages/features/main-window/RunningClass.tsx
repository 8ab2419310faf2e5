import { EndClassButton } from '@pages/features/teaching'
import { GlobalStore } from '@pages/stores/global'
import styles from './RunningClass.module.css'

export function RunningClass() {
  const room = GlobalStore(({ inClassInfo }) => inClassInfo?.groupInfo.groupName)
  return (
    <header className={styles.header}>
      <span className={styles.room}>{room}</span>
      <EndClassButton />
    </header>
  )
}
