import { nanoid } from 'nanoid'
import { getBodyText } from './bodyText'
import type { ExamQuestion, LoadedQuestion } from './examQuestion'
import { parseTextList } from './parseTextList'

export const toEditableQuestions = (questions: LoadedQuestion[]): ExamQuestion[] =>
  questions.map((question) => ({
    ...question,
    quesUid: nanoid(),
    quesContent: getBodyText(question.quesBody),
    correctAnswerArray:
      'correctAnswerArray' in question ? question.correctAnswerArray : parseTextList(question.correctAnswer),
    optionDtos: question.optionDtos.map((option) => ({
      ...option,
      optionUid: nanoid(),
      optionsContent: getBodyText(option.optionBody),
    })),
    checkSuccess: true,
    checkErrorText: '',
  }))
