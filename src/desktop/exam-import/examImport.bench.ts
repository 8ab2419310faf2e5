/*
 * Measures the import of a generated paper in two ways: the longest time the event loop of the
 * calling process is blocked, and the time until the questions arrive. Each figure is reported
 * beside a floor, which is the delay while idle for the first and merely unzipping and decoding
 * the document for the second.
 */
import { ScopedLogger } from '@shared/logger'
import { strFromU8, unzipSync } from 'fflate'
import { mkdtemp, readFile, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { monitorEventLoopDelay } from 'node:perf_hooks'
import { setTimeout as wait } from 'node:timers/promises'
import { expect, test } from 'vitest'
import { report } from '../../../tools/benchmark'
import { ExamParseService } from './ExamParseService'
import { startSourceWorker, writeWordFile } from './testing'

const questionCount = 100

test('an exam paper is read without holding up the desktop process', async (context) => {
  const folder = await mkdtemp(join(tmpdir(), 'exam-'))
  const path = join(folder, 'paper.docx')
  // Five lines for each question, of which only the first gets the number, as its index is 0: "1.
  // 下列…", then "2. 下列…".
  const question = ['下列说法正确的是（  ）', 'A. 第一项 B. 第二项', 'C. 第三项 D. 第四项', '【答案】AC', '【分值】5']
  await writeWordFile(
    path,
    Array.from({ length: questionCount }, (_, n) =>
      question.map((line, at) => (at ? line : `${n + 1}. ${line}`)),
    ).flat(),
  )
  const exams = new ExamParseService(new ScopedLogger(() => {}, 'app'), startSourceWorker)
  exams.init()

  const delay = monitorEventLoopDelay({ resolution: 1 })
  const longestDelay = () => {
    delay.disable()
    // The histogram counts in nanoseconds. It is reset after each reading, so the idle time and
    // the import don't mix.
    const longest = delay.max / 1e6
    delay.reset()
    delay.enable()
    return longest
  }
  delay.enable()
  await wait(500)
  const idle = longestDelay()
  let found = 0
  // A failure comes without questions, so found becomes 0 and the expectation below fails.
  exams.onParseFinish((_, questions = []) => (found = questions.length))
  const start = performance.now()
  await exams.start(path)
  const figure = performance.now() - start
  expect(found).toBe(questionCount)
  report(context, {
    name: 'desktop process held up by an exam import',
    figure: longestDelay(),
    floor: idle,
    unit: 'ms',
  })
  const unpacking = performance.now()
  strFromU8(unzipSync(await readFile(path))['document.xml'])
  const floor = performance.now() - unpacking
  report(context, { name: 'exam import, 100 questions', figure, floor, unit: 'ms' })
  await rm(folder, { recursive: true })
})
