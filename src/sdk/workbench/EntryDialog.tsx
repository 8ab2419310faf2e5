import { Modal, type ModalProps } from 'antd'
import { useEntryQuestion } from '../ui/useEntryQuestion'

interface EntryDialogProps extends ModalProps {
  onCancel(): void
}

/** A dialog to write in. What was typed is thrown away only after a question. */
export function EntryDialog({ onCancel, children, ...dialog }: EntryDialogProps) {
  const { noteTyped, leave, question } = useEntryQuestion(onCancel)
  return (
    <>
      <Modal open {...dialog} onCancel={leave}>
        <div onInput={noteTyped}>{children}</div>
      </Modal>
      {question}
    </>
  )
}
