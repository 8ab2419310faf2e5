import { omit } from 'lodash-es'
import { replaceBodyText } from './bodyText'
import type { ExamQuestion } from './examQuestion'

const pageFields = ['quesUid', 'quesContent', 'correctAnswerArray', 'checkSuccess', 'checkErrorText'] as const

/** The questions as the cloud takes them. It names the right options by their letters there. */
export const toQuestionDtos = (questions: ExamQuestion[]) =>
  questions.map((question) => ({
    ...omit(question, pageFields),
    quesBody: replaceBodyText(question.quesBody, question.quesContent),
    correctAnswer: JSON.stringify(question.correctAnswerArray),
    optionDtos: question.optionDtos.map((option) => ({
      ...omit(option, ['optionUid', 'optionsContent']),
      optionBody: replaceBodyText(option.optionBody, option.optionsContent),
    })),
  }))
