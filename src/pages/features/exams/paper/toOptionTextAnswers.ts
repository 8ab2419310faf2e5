import type { StoredQuestion } from './examQuestion'
import { parseTextList } from './parseTextList'

/** Names the right options by their letters instead of their uids, again as JSON. */
export const toOptionTextAnswers = <Question extends Pick<StoredQuestion, 'correctAnswer' | 'optionDtos'>>(
  questions: Question[] = [],
): Question[] =>
  questions.map((question) => {
    const letters = parseTextList(question.correctAnswer).flatMap(
      (uid) => question.optionDtos?.find(({ optionUid }) => optionUid === uid)?.option ?? [],
    )
    return { ...question, correctAnswer: JSON.stringify(letters) }
  })
