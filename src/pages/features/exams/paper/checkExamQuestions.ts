/*
 * Finds the first fault that keeps a question from being saved and returns a copy marked with it.
 * The order of the checks decides which fault is shown, as an earlier one hides those after it.
 */
import { holdsPicture } from './bodyText'
import type { ExamOption, ExamQuestion } from './examQuestion'

/**
 * A picture alone is enough to fill an option.
 */
const isEmpty = ({ optionsContent, optionBody }: ExamOption) => !optionsContent && !holdsPicture(optionBody)

/** What keeps a question from being saved, or an empty text. */
function findFault(question: ExamQuestion) {
  const { quesContent, quesBody, optionDtos, correctAnswerArray, quesScore, doubt } = question
  if (!quesContent && !holdsPicture(quesBody)) return '题目内容缺失'
  if (optionDtos.length === 0) return '题目选项缺失'
  const isOption = (letter: string) => optionDtos.some(({ option }) => option === letter)
  // Each letter must name an existing option: C is a fault when there are only A and B.
  if (correctAnswerArray.length === 0 || !correctAnswerArray.every(isOption)) return '题目正确选项缺失'
  // NaN, the missing score, fails here; 0 passes.
  if (!Number.isInteger(quesScore)) return '题目分值缺失'
  const incomplete = optionDtos.find((option) => !option.option || isEmpty(option))
  if (incomplete) return incomplete.option ? '题目选项内容缺失' : '题目选项缺失'
  // A doubt counts only once nothing else is wrong.
  return doubt ? '待核对' : ''
}

/** Marks the question with what is wrong with it. */
export function checkExamQuestion(question: ExamQuestion): ExamQuestion {
  const checkErrorText = findFault(question)
  return { ...question, checkErrorText, checkSuccess: !checkErrorText }
}

export function checkExamQuestions(questions: ExamQuestion[]) {
  const data = questions.map(checkExamQuestion)
  return { success: data.every(({ checkSuccess }) => checkSuccess), data }
}
