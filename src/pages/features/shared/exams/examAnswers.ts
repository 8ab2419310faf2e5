interface ExamQuestion {
  /** The uids of the right options, as JSON. */
  correctAnswer?: string | null
  optionDtos?: { optionUid: string; option: string }[]
}

function parseOptionUids(text: ExamQuestion['correctAnswer']): string[] {
  try {
    const uids: unknown = JSON.parse(text ?? '')
    return Array.isArray(uids) ? uids : []
  } catch {
    return []
  }
}

/** Names the right options by their texts, again as JSON. */
export const toOptionTextAnswers = <Question extends ExamQuestion>(questions: Question[] = []): Question[] =>
  questions.map((question) => {
    const texts = parseOptionUids(question.correctAnswer).flatMap(
      (uid) => question.optionDtos?.find(({ optionUid }) => optionUid === uid)?.option ?? [],
    )
    return { ...question, correctAnswer: JSON.stringify(texts) }
  })
