import type { ExamQuestion } from './examQuestion'

/** What keeps a question from being saved, or an empty text. */
function findFault({ quesContent, optionDtos, correctAnswerArray, quesScore }: ExamQuestion) {
  if (!quesContent) return '题目内容缺失'
  if (optionDtos.length === 0) return '题目选项缺失'
  if (correctAnswerArray.length === 0) return '题目正确选项缺失'
  if (!Number.isInteger(quesScore)) return '题目分值缺失'
  const incomplete = optionDtos.find(({ option, optionsContent }) => !option || !optionsContent)
  if (!incomplete) return ''
  return incomplete.option ? '题目选项内容缺失' : '题目选项缺失'
}

/** Marks every question with what is wrong with it. */
export function checkExamQuestions(questions: ExamQuestion[]) {
  const data = questions.map((question) => {
    const checkErrorText = findFault(question)
    return { ...question, checkErrorText, checkSuccess: !checkErrorText }
  })
  return { success: data.every(({ checkSuccess }) => checkSuccess), data }
}
