import { useState } from 'react'
import { EllipsisText, Modal } from '@pages/ui-kit'
import { ExamProgressPanel } from './ExamProgressPanel'
import { startExamsCacheStorage } from './startExamsCacheStorage'
import { StartForm } from './StartForm'

const close = () => startExamsCacheStorage.set({ settingsModalVisible: false })

function forgetLastVisit() {
  const { clear, checkHasIngExams } = startExamsCacheStorage.get()
  clear()
  checkHasIngExams()
}

/** Shows the running exam, or starts one. */
export function ExamSettingsModal() {
  // Once, and before anything is drawn from the store.
  useState(forgetLastVisit)
  const exam = startExamsCacheStorage((state) => state.examsInfo)
  return (
    <Modal open title={exam ? <EllipsisText text={exam.paperName} ellipsis /> : '考试设置'} width={880} onClose={close}>
      {exam ? <ExamProgressPanel exam={exam} /> : <StartForm onCancel={close} />}
    </Modal>
  )
}
