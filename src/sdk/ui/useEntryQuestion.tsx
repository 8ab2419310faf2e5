import { Modal } from 'antd'
import { useEffect, useRef, useState } from 'react'

/**
 * For dialogs to write in: what was typed is thrown away only after a question. `leave` is for whatever closes the dialog
 * without taking the entries over, `noteTyped` for the input events, and `question` stands beside the dialog.
 */
export function useEntryQuestion(onCancel: () => void) {
  const isTyped = useRef(false)
  const [isAsking, setAsking] = useState(false)
  useEffect(() => {
    const ask = (event: BeforeUnloadEvent) => isTyped.current && event.preventDefault()
    window.addEventListener('beforeunload', ask)
    return () => window.removeEventListener('beforeunload', ask)
  }, [])

  return {
    noteTyped: () => void (isTyped.current = true),
    // A second Escape may come here before the question has the keys. It means to stay, as it does there.
    leave: () => (isTyped.current ? setAsking(!isAsking) : onCancel()),
    question: (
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
    ),
  }
}
