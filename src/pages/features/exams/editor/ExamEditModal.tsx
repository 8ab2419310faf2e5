/*
 * Puts the paper editor into a dialog for a paper that is already stored. Closing hides the dialog
 * and clears the store; a successful save does the same, while a failed one leaves the dialog
 * open. Whether there are changes is told by comparing two arrays by reference, so an edit has to
 * replace the questions array.
 */
import { useState } from 'react'
import { EllipsisText, Modal, showMessage } from '@pages/ui-kit'
import { examQuestionStore } from '../paper/examQuestionStore'
import { forgetPaper } from '../paper/paperActions'
import { saveExamPaper } from '../paper/saveExamPaper'
import { ExamPaperEditor } from './ExamPaperEditor'

function close() {
  examQuestionStore.set({ editAndPreviewModalVisible: false })
  examQuestionStore.get().clear()
}

/** Changes a stored paper. */
export function ExamEditModal() {
  // Keeps the title of the first render, whatever the store holds later.
  const [title] = useState(examQuestionStore.get().examsBaseInfo?.title)
  const isEdited = examQuestionStore(({ questions, openedQuestions }) => questions !== openedQuestions)
  return (
    <Modal open title={<EllipsisText text={title} ellipsis />} width={960} hasChanges={isEdited} onClose={close}>
      <ExamPaperEditor onSave={savePaper} />
    </Modal>
  )
}

async function savePaper() {
  const { examsBaseInfo } = examQuestionStore.get()
  try {
    const { success } = await saveExamPaper()
    if (!success) return
    showMessage({ msg: '保存成功', type: 'success' })
    // The teacher may have left, and opened another one.
    if (examQuestionStore.get().examsBaseInfo === examsBaseInfo) close()
    // Uses the paper held from before the wait, as the store may be cleared by now.
    forgetPaper(examsBaseInfo!.paperUid!)
  } catch {
    showMessage({ msg: '保存失败', type: 'error' })
  }
}
