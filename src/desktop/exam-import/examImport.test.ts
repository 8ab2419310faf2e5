import type { ParsedExamQuestion } from '@shared/channels/examParse'
import { ScopedLogger } from '@shared/logger'
import { mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { ExamParseService } from './ExamParseService'
import { scanQuestions } from './scanQuestions'
import { startSourceWorker, writeWordFile } from './testing'

let folder: string
beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'exam-'))
})
afterAll(() => rm(folder, { recursive: true }))

test('a Word document is read in the background; what is replaced or stopped says nothing', async () => {
  const exams = new ExamParseService(new ScopedLogger(() => {}, 'app'), startSourceWorker)
  const heard: [unknown, ParsedExamQuestion[] | undefined][] = []
  exams.onParseFinish((...result) => heard.push(result as (typeof heard)[number]))
  const paper = join(folder, 'paper.docx')
  await writeWordFile(paper, ['1. 题', 'A. x B. y', '【答案】AB', '【分值】5'])

  const replaced = exams.start(paper)
  await exams.start(paper)
  await replaced
  const question = {
    number: '1',
    quesBody: '题',
    optionDtos: [
      { option: 'A', optionBody: 'x' },
      { option: 'B', optionBody: 'y' },
    ],
    correctAnswerArray: ['A', 'B'],
    quesScore: 5,
    quesTypeText: '',
    quesType: 2,
  }
  expect(heard).toEqual([[undefined, [question]]])

  const stopped = exams.start(paper)
  exams.stop()
  await stopped
  const oldWordFile = join(folder, 'paper.doc')
  await writeFile(oldWordFile, 'not a zip file')
  await exams.start(oldWordFile)
  expect(heard.slice(1)).toEqual([[expect.stringMatching(/./), undefined]])
})

/** Paragraphs stand in lines of their own. */
function scan(paper: string) {
  const steps = scanQuestions(paper.replace(/^ *([^<\s].*)$/gm, '<p>$1</p>'))
  for (;;) {
    const { done, value } = steps.next()
    if (done) return value
  }
}

test('options keep their capital letters', () => {
  const [{ optionDtos }] = scan(`
    1. 题
    A. DNA  B. Vitamin C
    <ul><li>C.</li></ul>`)
  expect(optionDtos.map(({ option, optionBody }) => option + optionBody)).toEqual(['ADNA', 'BVitamin C', 'C'])
})

test('the type follows the marker only for true or false, else the number of answers', () => {
  const questions = scan(`
    1. 题
    【判断题】
    【答案】对
    【分值】 5 分
    2. 题
    【多选题】
    【答案】A
    【分值】
    <table><tr><td>
    12. 题
    【答案】A C
    </td></tr></table>`)
  expect(questions.map(({ quesType, quesTypeText, quesScore }) => [quesType, quesTypeText, quesScore])).toEqual([
    [3, '判断题', 5],
    [1, '多选题', NaN],
    [2, '', 0],
  ])
})

test('answers at the end of the paper go to their questions', () => {
  const questions = scan(`
    1. 题
    2. 题
    【答案区】
    1. A
    2. 【答案】BD
    9. C`)
  expect(questions.map(({ correctAnswerArray, quesType }) => [correctAnswerArray.join(''), quesType])).toEqual([
    ['A', 1],
    ['BD', 2],
  ])
})
