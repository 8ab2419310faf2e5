import { useRef } from 'react'
import { Button } from '@pages/ui-kit'
import styles from './DialogButtons.module.css'

interface DialogButtonsProps {
  okText: string
  /** A click while it runs does nothing. Absent: there is nothing to agree to. */
  onOk?: () => Promise<void>
  disabled: boolean
  onCancel: () => void
}

export function DialogButtons({ okText, onOk, disabled, onCancel }: DialogButtonsProps) {
  const isRunning = useRef(false)
  async function agree() {
    if (isRunning.current || !onOk) return
    isRunning.current = true
    await onOk().finally(() => (isRunning.current = false))
  }
  return (
    <div className={styles.buttons}>
      <Button onClick={onCancel}>取 消</Button>
      {onOk && (
        <Button type="primary" disabled={disabled} onClick={() => void agree()}>
          {okText}
        </Button>
      )}
    </div>
  )
}
