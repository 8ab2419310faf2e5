import { Button, Checkbox } from 'antd'
import { useState } from 'react'
import { flushSync } from 'react-dom'
import { createRoot, type Root } from 'react-dom/client'
import { CustomerDialog } from '../components/CustomerDialog'
import { SdkThemeProvider } from '../components/SdkThemeProvider'
import { focusStage } from './focusStage'

const HOLDER_ID = 'can-close-id'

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

let open: { holder: HTMLElement; root: Root } | undefined

/** Asks before a tool window closes that holds edits. There is one question at a time. */
export const canCloseModal = {
  /** `flagKey` is where local storage remembers that the user doesn't want to be asked again. */
  showCanCloseModal(onConfirm: () => void, content: string, flagKey: string) {
    if (!open) {
      const holder = document.getElementById(HOLDER_ID) ?? document.createElement('div')
      holder.id = HOLDER_ID
      document.body.append(holder)
      open = { holder, root: createRoot(holder) }
    }
    const { root } = open
    const onAnswer = (isConfirmed: boolean, dontAskAgain = false) => {
      canCloseModal.closeCanCloseModal()
      if (!isConfirmed) return
      onConfirm()
      if (dontAskAgain) localStorage.setItem(flagKey, 'true')
    }
    flushSync(() =>
      root.render(
        <SdkThemeProvider>
          <CloseQuestion content={content} onAnswer={onAnswer} />
        </SdkThemeProvider>,
      ),
    )
  },

  closeCanCloseModal() {
    if (!open) return
    const { holder, root } = open
    open = undefined
    // After the click that is being handled, and so after React has let go of it.
    setTimeout(() => {
      root.unmount()
      if (!holder.isConnected) return
      holder.remove()
      focusStage()
    })
  },
}
