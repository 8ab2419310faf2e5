import { Button } from '../button/Button'
import { CloseCircleIcon, NoticeIcon, SuccessIcon } from '../icons/kitIcons'
import { joinClasses } from '../joinClasses'
import styles from './Toast.module.css'
import { removeToast, showToast, type ToastOptions, yieldToToasts } from './showToast'

export interface MessageOptions extends ToastOptions {
  type?: 'info' | 'error' | 'warning' | 'success'
  closable?: boolean
}

/** A toast with the sign of its type before the text. */
export function showMessage(options?: MessageOptions) {
  if (!options?.msg) return
  const { msg, type = 'info', closable, ...place } = options
  const Icon = type === 'success' ? SuccessIcon : NoticeIcon
  const content = (
    <div className={styles.content}>
      <Icon className={joinClasses(styles.messageIcon, styles[type])} /> {msg}{' '}
      {closable && (
        <Button type="text" className={styles.closeBtn} title="关闭" onClick={removeToast}>
          <CloseCircleIcon />
        </Button>
      )}
    </div>
  )
  return showToast({ ...place, msg: content, className: joinClasses(styles.messageContainer, place.className) })
}

/**
 * For what is true of many things at once, such as a lost network: the words of the one who asked are better, and many
 * failures need one message.
 */
export const showGeneralMessage = (options: MessageOptions) => yieldToToasts(() => showMessage(options))
