import { BackIcon, Button, EllipsisText } from '@pages/ui-kit'
import styles from './BackTitle.module.css'

/** Title of a dialog that was reached from another view of it. */
export const BackTitle = ({ text, onBack }: { text: string; onBack: () => void }) => (
  <div className={styles.title}>
    <Button type="text" className={styles.back} title="返回" onClick={onBack}>
      <BackIcon />
    </Button>
    <EllipsisText text={text} ellipsis />
  </div>
)
