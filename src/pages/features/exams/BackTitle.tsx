import { BackIcon, Button, EllipsisText, useLeaveModal } from '@pages/ui-kit'
import styles from './BackTitle.module.css'

/** Title of a dialog that was reached from another view of it. */
export function BackTitle({ text, onBack }: { text: string; onBack: () => void }) {
  const leave = useLeaveModal()
  return (
    <div className={styles.title}>
      <Button type="text" className={styles.back} title="返回" onClick={() => leave(onBack)}>
        <BackIcon />
      </Button>
      <EllipsisText text={text} ellipsis />
    </div>
  )
}
