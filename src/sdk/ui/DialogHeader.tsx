import type { ComponentProps, CSSProperties, MouseEvent, ReactNode } from 'react'
import { sdkIcons } from '../icons/sdkIcons'
import './dialogHeader.css'
import { CrossIcon } from './icons'

interface DialogHeaderProps {
  title: ReactNode
  /** Address of a picture, or the picture itself. */
  icon?: ReactNode
  style?: CSSProperties
  /** How hosts and tests find the cross. */
  closeButton?: Pick<ComponentProps<'button'>, 'id' | 'className'>
  onFeedback?(): void
  /** Without it there is no cross. */
  onClose?(event: MouseEvent): void
}

/** The head of every tool, dialog and panel over the stage. */
export function DialogHeader({ title, icon, style, closeButton, onFeedback, onClose }: DialogHeaderProps) {
  const { feedback: FeedbackIcon } = sdkIcons.dictation
  return (
    <header className="dialog-header" style={style}>
      {typeof icon === 'string' ? <img src={icon} alt="" /> : icon}
      <h2>{title}</h2>
      {onFeedback && (
        <button type="button" aria-label="反馈" title="反馈" onClick={onFeedback}>
          <FeedbackIcon width={16} height={16} />
        </button>
      )}
      {onClose && (
        <button type="button" aria-label="关闭" {...closeButton} onClick={onClose}>
          <CrossIcon width={20} height={20} />
        </button>
      )}
    </header>
  )
}
