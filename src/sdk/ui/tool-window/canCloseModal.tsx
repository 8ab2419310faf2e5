import { Button, Checkbox } from 'antd'
import { useState } from 'react'
import { CustomerDialog } from '../CustomerDialog'
import { PageDialog } from './PageDialog'

interface QuestionProps {
  content: string
  onAnswer(isConfirmed: boolean, dontAskAgain?: boolean): void
}

function CloseQuestion({ content, onAnswer }: QuestionProps) {
  const [dontAskAgain, setDontAskAgain] = useState(false)
  return (
    <CustomerDialog
      onClose={() => onAnswer(false)}
      content={
        <div className="close-question">
          <p>{content}</p>
          <Checkbox checked={dontAskAgain} onChange={({ target }) => setDontAskAgain(target.checked)}>
            不再提醒
          </Checkbox>
        </div>
      }
      footer={
        <div className="close-question-answers">
          <Button type="link" onClick={() => onAnswer(true, dontAskAgain)}>
            确定
          </Button>
          <Button type="text" onClick={() => onAnswer(false)}>
            取消
          </Button>
        </div>
      }
    />
  )
}

const dialog = new PageDialog('can-close-id')

/** Asks before a tool window closes that holds edits. There is one question at a time. */
export const canCloseModal = {
  /** `flagKey` is where local storage remembers that the user doesn't want to be asked again. */
  showCanCloseModal(onConfirm: () => void, content: string, flagKey: string) {
    const onAnswer = (isConfirmed: boolean, dontAskAgain = false) => {
      dialog.close()
      if (!isConfirmed) return
      onConfirm()
      if (dontAskAgain) localStorage.setItem(flagKey, 'true')
    }
    dialog.show(<CloseQuestion content={content} onAnswer={onAnswer} />)
  },

  closeCanCloseModal: dialog.close,
}
