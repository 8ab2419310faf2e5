import { createContext, forwardRef, useContext, useImperativeHandle, useRef, type ReactNode } from 'react'
import { Button } from '../button/Button'
import { CloseIcon } from '../icons/kitIcons'
import { joinClasses } from '../joinClasses'
import { Dialog, type DialogHandle, type DialogProps } from './Dialog'
import styles from './Modal.module.css'
import { type LeaveQuestion, useLeaveQuestion } from './useLeaveQuestion'

export interface ModalProps extends DialogProps {
  title?: ReactNode
  /** The header has a close button. */
  closable?: boolean
  /** null: no header. Absent: the header with title and close button. */
  header?: ReactNode
  /** A line under the header. */
  border?: boolean
  headerClassName?: string
  titleClassName?: string
  /** Whether leaving would lose something. Absent: once a text field holds something new. */
  hasChanges?: boolean
  leaveQuestion?: LeaveQuestion
}

export interface ModalHandle {
  /** Closes the modal without a question. */
  destroy: () => void
}

/** Leaves the modal, or does `leave` instead, once the teacher agrees to lose what was changed. */
export type LeaveModal = (leave?: () => void) => void

const LeaveContext = createContext<LeaveModal>((leave) => leave?.())

/** For the buttons inside a modal that lead out of it. */
export const useLeaveModal = () => useContext(LeaveContext)

export const Modal = forwardRef<ModalHandle, ModalProps>(function Modal(props, ref) {
  const { hasChanges, header, closable = true, title, border, headerClassName, titleClassName, ...dialogProps } = props
  const dialog = useRef<DialogHandle>(null)
  const close = () => dialog.current?.destroy()
  useImperativeHandle(ref, () => ({ destroy: close }))

  const askToLeave = useLeaveQuestion(props)
  const leave: LeaveModal = (then = close) => {
    if (hasChanges ?? dialog.current?.holdsTypedText()) askToLeave(then)
    else then()
  }

  return (
    <LeaveContext.Provider value={leave}>
      <Dialog
        {...dialogProps}
        ref={dialog}
        header={
          header === undefined ? (
            <div className={joinClasses(styles.modalHeader, border && styles.modalHeaderBorder, headerClassName)}>
              <div className={joinClasses(styles.modalHeaderTitle, titleClassName)}>{title}</div>
              <div className={styles.modalHeaderTool}>
                {closable && (
                  <Button type="text" title="关闭" onClick={() => leave()}>
                    <CloseIcon />
                  </Button>
                )}
              </div>
            </div>
          ) : (
            header
          )
        }
      />
    </LeaveContext.Provider>
  )
})
