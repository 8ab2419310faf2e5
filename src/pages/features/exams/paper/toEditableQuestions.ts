import { nanoid } from 'nanoid'
import { getBodyText, toBody } from './bodyText'
import type { ExamQuestion, LoadedQuestion } from './examQuestion'
import { parseTextList } from './parseTextList'

export const toEditableQuestions = (questions: LoadedQuestion[]): ExamQuestion[] =>
  questions.map((question) => {
    const isParsed = 'correctAnswerArray' in question
    // A Word document gives plain text, the cloud HTML.
    const readBody = isParsed ? toBody : (body: string) => body
    const quesBody = readBody(question.quesBody)
    return {
      ...question,
      quesUid: nanoid(),
      quesBody,
      quesContent: getBodyText(quesBody),
      correctAnswerArray: isParsed ? question.correctAnswerArray : parseTextList(question.correctAnswer),
      optionDtos: question.optionDtos.map((option) => {
        const optionBody = readBody(option.optionBody)
        return { ...option, optionUid: nanoid(), optionBody, optionsContent: getBodyText(optionBody) }
      }),
      checkSuccess: true,
      checkErrorText: '',
    }
  })
