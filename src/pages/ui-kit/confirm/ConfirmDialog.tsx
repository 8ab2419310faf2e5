import { forwardRef, useImperativeHandle, useRef, useState, type ReactElement, type ReactNode } from 'react'
import { Button, type ButtonProps } from '../button/Button'
import { NoticeIcon } from '../icons/kitIcons'
import { joinClasses } from '../joinClasses'
import { Dialog, type DialogHandle, type DialogProps } from '../modal/Dialog'
import styles from './Confirm.module.css'

export type ConfirmType = 'info' | 'warning' | 'hint'

/** What the dialog keeps from its first drawing on; only `update` of its handle changes it. */
export interface ConfirmTexts {
  title?: ReactNode
  content?: ReactNode
  /** null: no icon, and the texts stand at the edge. */
  icon?: ReactElement | null
  okText?: ReactNode
  cancelText?: ReactNode
  /** false, or a promise of it, keeps the dialog open. */
  onOk?: () => unknown
  okButtonProps?: ButtonProps
  cancelButtonProps?: ButtonProps
}

export interface ConfirmProps extends ConfirmTexts, Omit<DialogProps, 'children'> {
  type?: ConfirmType
  showOK?: boolean
  showCancel?: boolean
  /** The dialog was closed by its cancel button. */
  onCancel?: () => void
  extraButtonComponent?: ReactElement
  wrapClassName?: string
}

export interface ConfirmHandle {
  update: (changes: ConfirmTexts) => void
  destroy: () => void
}

export const ConfirmDialog = forwardRef<ConfirmHandle, ConfirmProps>(function ConfirmDialog(props, ref) {
  const {
    title,
    content,
    icon,
    okText = '好 的',
    cancelText = '关 闭',
    onOk,
    okButtonProps,
    cancelButtonProps,
    type = 'info',
    width = 420,
    showOK = true,
    showCancel = true,
    onCancel,
    extraButtonComponent,
    wrapClassName,
    ...dialogProps
  } = props
  const [texts, setTexts] = useState<ConfirmTexts>({
    title,
    content,
    icon,
    okText,
    cancelText,
    onOk,
    okButtonProps,
    cancelButtonProps,
  })
  const [isRunning, setRunning] = useState(false)
  const dialog = useRef<DialogHandle>(null)
  const close = () => dialog.current?.destroy()
  useImperativeHandle(ref, () => ({
    update: (changes) => setTexts((current) => ({ ...current, ...changes })),
    destroy: close,
  }))

  async function confirm() {
    setRunning(true)
    try {
      const answer = await texts.onOk?.()
      if (answer !== false) close()
    } finally {
      setRunning(false)
    }
  }

  function cancel() {
    close()
    onCancel?.()
  }

  const canConfirm = showOK && !texts.okButtonProps?.disabled && !isRunning

  return (
    <Dialog {...dialogProps} ref={dialog} width={width}>
      <div className={joinClasses(styles.confirmModal, wrapClassName)}>
        <div className={styles.confirmMain}>
          {texts.icon === undefined ? <NoticeIcon className={joinClasses(styles.icon, styles[type])} /> : texts.icon}
          <div className={styles.confirmTexts} style={{ marginLeft: texts.icon === null ? 0 : 16 }}>
            <div className={styles.confirmHeader}>{texts.title}</div>
            {texts.content && <div className={styles.confirmContent}>{texts.content}</div>}
          </div>
        </div>
        <div className={styles.confirmFooter}>
          {extraButtonComponent}
          {showCancel && (
            <Button {...texts.cancelButtonProps} onClick={cancel}>
              {texts.cancelText}
            </Button>
          )}
          {showOK && (
            <Button {...texts.okButtonProps} type="primary" disabled={!canConfirm} onClick={confirm}>
              {texts.okText}
            </Button>
          )}
        </div>
      </div>
    </Dialog>
  )
})
