import { Modal, type ModalProps } from 'antd'
import { useEffect, useRef, useState } from 'react'

interface EntryDialogProps extends ModalProps {
  onCancel(): void
}

/** A dialog to write in. What was typed is thrown away only after a question. */
export function EntryDialog({ onCancel, children, ...dialog }: EntryDialogProps) {
  const isTyped = useRef(false)
  const [isAsking, setAsking] = useState(false)
  useEffect(() => {
    const ask = (event: BeforeUnloadEvent) => isTyped.current && event.preventDefault()
    window.addEventListener('beforeunload', ask)
    return () => window.removeEventListener('beforeunload', ask)
  }, [])

  // A second Escape may come here before the question has the keys. It means to stay, as it does there.
  const leave = () => (isTyped.current ? setAsking(!isAsking) : onCancel())
  return (
    <>
      <Modal open {...dialog} onCancel={leave}>
        <div onInput={() => (isTyped.current = true)}>{children}</div>
      </Modal>
      <Modal
        open={isAsking}
        width={360}
        centered
        title="放弃修改？"
        okText="放弃"
        okButtonProps={{ danger: true }}
        cancelText="继续编辑"
        onOk={onCancel}
        onCancel={() => setAsking(false)}
      >
        已填写的内容不会保存
      </Modal>
    </>
  )
}
