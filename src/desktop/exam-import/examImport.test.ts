/*
 * Runs the whole import on small files in a temporary folder and collects what the listener hears.
 * One list serves all the cases, so their order matters: replaced, read, stopped, refused.
 */
import type { ParsedExamQuestion } from '@shared/channels/examParse'
import { ScopedLogger } from '@shared/logger'
import { mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { ExamParseService } from './ExamParseService'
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

  // Not awaited on purpose. The task is set before start first yields, so the second start finds
  // it pending and replaces it.
  const replaced = exams.start(paper)
  await exams.start(paper)
  await replaced
  // The answer "AB" names two options, which makes quesType 2. A doubt would add another key and
  // break the equality.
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
  await writeFile(oldWordFile, Buffer.from('d0cf11e0a1b11ae1', 'hex'))
  await exams.start(oldWordFile)
  // Only the failure was added since the first result, so the stopped import was silent.
  expect(heard.slice(1)).toEqual([[expect.stringContaining('另存为'), undefined]])
})
