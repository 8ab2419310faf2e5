import { omit } from 'lodash-es'
import type { ExamQuestion } from './examQuestion'

const pageFields = ['quesUid', 'quesContent', 'correctAnswerArray', 'doubt', 'checkSuccess', 'checkErrorText'] as const

/** The questions as the cloud takes them. It names the right options by their letters there. */
export const toQuestionDtos = (questions: ExamQuestion[]) =>
  questions.map((question) => ({
    ...omit(question, pageFields),
    correctAnswer: JSON.stringify(question.correctAnswerArray),
    optionDtos: question.optionDtos.map((option) => omit(option, ['optionUid', 'optionsContent'])),
  }))
