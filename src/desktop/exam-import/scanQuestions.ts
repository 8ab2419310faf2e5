import type { ParsedExamQuestion } from '@shared/channels/examParse'
import { load } from 'cheerio/slim'

const questionTypes = ['判断题', '单选题', '多选题'] as const

/**
 * Reads the questions of an exam paper, given as HTML: numbered paragraphs, each followed by its options and by lines
 * such as 【答案】 and 【分值】. After the line 【答案区】 numbered paragraphs hold the answers of earlier questions.
 * Pauses after every question, so that the caller can give up in between; the list is whole at the end.
 */
export function* scanQuestions(html: string): Generator<void, ParsedExamQuestion[]> {
  const $ = load(html)
  const questions: ParsedExamQuestion[] = []
  let isInAnswers = false

  for (const paragraph of $('p')) {
    const line = parseQuestionLine($(paragraph).text())
    if (!line) continue
    const question = isInAnswers ? questions.find(({ number }) => number === line.number) : newQuestion(line)
    if (!question) continue
    if (isInAnswers) question.correctAnswerArray = parseAnswers(line.rest)
    else questions.push(question)

    for (const element of $(paragraph).nextAll()) {
      const text = $(element).text().trim()
      if (element.name === 'p' && parseQuestionLine(text)) break
      if (text.startsWith('【答案区】')) {
        isInAnswers = true
        break
      }
      readDetail(question, text)
    }
    question.quesType = question.quesTypeText === '判断题' ? 3 : question.correctAnswerArray.length > 1 ? 2 : 1
    yield
  }
  return questions
}

function parseQuestionLine(text: string) {
  const [, number, rest] = /^(\d+)\.(.*)$/.exec(text.trim()) ?? []
  return number === undefined ? undefined : { number, rest }
}

const newQuestion = ({ number, rest }: { number: string; rest: string }): ParsedExamQuestion => ({
  number,
  quesBody: rest.trim(),
  optionDtos: [],
  correctAnswerArray: [],
  quesScore: 0,
  quesTypeText: '',
  quesType: 1,
})

function readDetail(question: ParsedExamQuestion, text: string) {
  const type = questionTypes.find((name) => text.startsWith(`【${name}】`))
  if (text.startsWith('【答案】')) question.correctAnswerArray = parseAnswers(text)
  else if (text.startsWith('【分值】')) question.quesScore = parseInt(text.slice('【分值】'.length), 10)
  else if (type) question.quesTypeText = type
  else question.optionDtos.push(...parseOptions(text))
}

const parseAnswers = (text: string) => [...text.replace('【答案】', '').replace(/\s/g, '')]

/** An option ends where the next one begins, so its text may hold capital letters. */
function parseOptions(text: string) {
  const options = text.matchAll(/([A-Z])\.(.*?)(?=[A-Z]\.|$)/gs)
  return [...options].map(([, option, body]) => ({ option, optionBody: body.trim() }))
}
