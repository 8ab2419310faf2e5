import { GatewayClient } from '@pages/gateway'
import { showMessage } from '@pages/ui-kit'
import { checkExamQuestions } from './checkExamQuestions'
import { examQuestionStore } from './examQuestionStore'
import { toQuestionDtos } from './toQuestionDtos'

let isSaving = false

/**
 * Saves the open paper, in place of the stored one it was opened from. Without success the paper is not ready yet, and
 * the first faulty question is shown; a request that fails rejects.
 */
export async function saveExamPaper(): Promise<{ success: boolean }> {
  const { examsBaseInfo, questions } = examQuestionStore.get()
  if (isSaving || !examsBaseInfo) return { success: false }
  if (questions.length === 0) {
    showMessage({ msg: '试卷中没有试题', type: 'warning' })
    return { success: false }
  }

  const { success, data } = checkExamQuestions(questions)
  examQuestionStore.set({ questions: data })
  if (!success) {
    const faulty = data.filter(({ checkSuccess }) => !checkSuccess)
    document.getElementById(faulty[0].quesUid)?.scrollIntoView()
    showMessage({ msg: `还有${faulty.length}题需要调整`, type: 'warning' })
    return { success }
  }
  isSaving = true
  try {
    await GatewayClient.post('/quendal-gateway/teaching/exam/v1/paper', {
      needRemovePaperUid: examsBaseInfo.paperUid,
      savePaperReqDto: { paperName: examsBaseInfo.title, questionDtos: toQuestionDtos(data) },
    })
    return { success }
  } finally {
    isSaving = false
  }
}
