/*
 * Lets the teacher write one message and send it by the button or by Enter. The text lives here
 * until send hands it to onSend and empties the field; after shownMs the field gets the focus back
 * and onSent runs. The Enter listener sits on the window, so the key sends wherever the focus is.
 */
import { useEffect, useRef, useState } from 'react'
import { Button, showMessage, ToolIcon } from '@pages/ui-kit'
import { isCovered } from '@shared/isForArea'
import styles from './DiscussionInput.module.css'

interface DiscussionInputProps {
  /** Pixels. */
  height: number
  groupUid: string
  onSend: (text: string) => void
  /** The message stands on the board. */
  onSent: () => void
}

/** Time until the board shows a new message. */
const shownMs = 100

export function DiscussionInput({ height, groupUid, onSend, onSent }: DiscussionInputProps) {
  const [text, setText] = useState('')
  const input = useRef<HTMLTextAreaElement>(null)
  useEffect(() => input.current?.focus(), [groupUid])

  function send() {
    if (!text) return void showMessage({ msg: '不能发送空白消息', type: 'error' })
    onSend(text)
    setText('')
    setTimeout(() => {
      input.current?.focus()
      onSent()
    }, shownMs)
  }

  // Without a dependency list the listener is replaced after each render, so send sees the current
  // text and not that of the first render.
  useEffect(() => {
    function sendByEnter(event: KeyboardEvent) {
      // While a word is composed, the key ends the word; below a question nothing is sent.
      if (event.key !== 'Enter' || event.isComposing || isCovered(input.current!)) return
      event.preventDefault()
      event.stopPropagation()
      send()
    }
    // In the capture phase the window hears the key before the textarea does.
    window.addEventListener('keydown', sendByEnter, true)
    return () => window.removeEventListener('keydown', sendByEnter, true)
  })

  return (
    <div className={styles.input} style={{ height }}>
      <textarea ref={input} value={text} placeholder="请输入" onChange={({ target }) => setText(target.value)} />
      <Button takesOneClick type="text" className={styles.send} title="发送" onClick={send}>
        <ToolIcon name="paper-plane-tilt" active />
      </Button>
    </div>
  )
}
