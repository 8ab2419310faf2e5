import { Button, ToolIcon } from '@pages/ui-kit'
import styles from './LookButton.module.css'

export const LookButton = ({ onClick }: { onClick: () => void }) => (
  <Button type="link" size="small" className={styles.button} onClick={onClick}>
    查看
    <ToolIcon name="caret-right" />
  </Button>
)
