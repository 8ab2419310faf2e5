import { Button, ToolIcon } from '@pages/ui-kit'
import styles from './EndClassButton.module.css'
import { useTeachingActions } from './useTeachingActions'

/** The last tool of a running class. */
export function EndClassButton() {
  const { endTeaching } = useTeachingActions()
  return (
    <Button className={styles.button} icon={<ToolIcon name="sign-out" />} onClick={() => void endTeaching()}>
      下课
    </Button>
  )
}
