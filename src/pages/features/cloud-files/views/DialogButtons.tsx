import { type ReactNode, useState } from 'react'
import { Button } from '@pages/ui-kit'
import styles from './DialogButtons.module.css'

interface DialogButtonsProps {
  okText: string
  /** Absent: there is nothing to agree to. */
  onOk?: () => Promise<void>
  disabled: boolean
  onCancel: () => void
  /** What the teacher chooses, above the buttons. It rests while it is carried out: a change would come too late. */
  children: ReactNode
}

export function DialogButtons({ okText, onOk, disabled, onCancel, children }: DialogButtonsProps) {
  const [isRunning, setRunning] = useState(false)
  async function agree() {
    setRunning(true)
    await onOk?.().finally(() => setRunning(false))
  }
  return (
    <>
      <div className={styles.choice} {...(isRunning && { inert: '' })}>
        {children}
      </div>
      <div className={styles.buttons}>
        <Button onClick={onCancel}>取 消</Button>
        {onOk && (
          <Button type="primary" disabled={disabled || isRunning} onClick={() => void agree()}>
            {okText}
          </Button>
        )}
      </div>
    </>
  )
}
