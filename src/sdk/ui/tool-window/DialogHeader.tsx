import { sdkIcons } from '../../icons/sdkIcons'
import { CrossIcon } from '../icons'
import './dialogHeader.css'
import { giveFeedback, type FeedbackSource } from './openIframeModal'

interface DialogHeaderProps {
  title: string
  /** Address of a picture. */
  icon?: string
  feedback?: FeedbackSource
  onClose(): void
}

/** The title bar of the dialogs in which teachers look for something to insert. */
export function DialogHeader({ title, icon, feedback, onClose }: DialogHeaderProps) {
  const { feedback: FeedbackIcon } = sdkIcons.dictation
  return (
    <header className="dialog-header">
      {icon && <img src={icon} alt="" />}
      <h2>{title}</h2>
      {feedback && (
        <button type="button" aria-label="反馈" onClick={() => giveFeedback(feedback)}>
          <FeedbackIcon width={16} height={16} />
        </button>
      )}
      <button type="button" aria-label="关闭" onClick={onClose}>
        <CrossIcon width={20} height={20} />
      </button>
    </header>
  )
}
