import { insertElements } from '../../../editing/slide/insertElements'
import type { Point } from '../../../kernel/base/PositionInfo'
import { b64toBlob } from '../../../kernel/utils/pictures'
import { uriAdapter } from '../../../model/uriAdapter'
import { questionCardCreator } from '../questionCardCreator'

/** As the question bank hands it over. Pictures are data addresses. */
export interface BankQuestion {
  question: string
  option?: string
  answer: string
  analysis?: string
  questionTypeName: string
  /** How many pixels of the pictures stand for one of the page. */
  captureProportion: number
}

const CASCADE_LENGTH = 20
const CASCADE_COLUMN = 4

/** Goes on from batch to batch, so that new cards don't cover those before them. */
let questionCascadeIndex = 0

/** Columns of four steps, each down and to the right. */
function nextPlace(): Point {
  const column = Math.floor(questionCascadeIndex / CASCADE_COLUMN)
  const step = questionCascadeIndex % CASCADE_COLUMN
  questionCascadeIndex = (questionCascadeIndex + 1) % CASCADE_LENGTH
  return { x: 100 + 120 * column + 30 * step, y: 100 + 30 * step }
}

const store = (picture: string) => uriAdapter.createUriByFile(new File([b64toBlob(picture)], 'question.jpg'))

async function createCard({ question, option, answer, analysis, questionTypeName, captureProportion }: BankQuestion) {
  const questionSource = await store(question)
  const optionSource = option ? await store(option) : undefined
  const answerSource = await store(answer)
  const analysisSource = analysis ? await store(analysis) : undefined
  return questionCardCreator({
    questionSource,
    optionSource,
    answerSource,
    analysisSource,
    isCollapsed: true,
    questionTypeName,
    imageScale: Number((1 / captureProportion).toFixed(2)),
    ...nextPlace(),
  })
}

/** Adds a card for each question to the current slide, or none when one of them fails. */
export async function insertQuestions(questions: BankQuestion[]) {
  const cards = await Promise.all(questions.map(createCard))
  insertElements(...cards)
}
