import { useEffect, useRef } from 'react'
import { Button } from '../button/Button'
import type { ConfirmHandle, ConfirmProps } from '../confirm/ConfirmDialog'
import { openConfirm } from '../confirm/openConfirm'

/** What leaving would cost. */
export interface LeaveQuestion {
  title: string
  content: string
  stayText: string
  leaveText: string
}

const discardQuestion: LeaveQuestion = {
  title: '放弃修改？',
  content: '已填写的内容不会保存',
  stayText: '继续编辑',
  leaveText: '放 弃',
}

interface LeaveOptions {
  /** Absent: whether to give up what was typed. */
  leaveQuestion?: LeaveQuestion
  container?: ConfirmProps['container']
}

/** Asks before something is lost. The question goes with whoever asks. */
export function useLeaveQuestion({ container, leaveQuestion = discardQuestion }: LeaveOptions = {}) {
  const question = useRef<ConfirmHandle>(undefined)
  // Not while the page is being drawn.
  useEffect(() => () => queueMicrotask(() => question.current?.destroy()), [])

  return (leave: () => void) => {
    question.current?.destroy()
    const discard = () => {
      question.current?.destroy()
      leave()
    }
    question.current = openConfirm('warning', {
      container,
      title: leaveQuestion.title,
      content: leaveQuestion.content,
      okText: leaveQuestion.stayText,
      showCancel: false,
      extraButtonComponent: <Button onClick={discard}>{leaveQuestion.leaveText}</Button>,
    })
  }
}
