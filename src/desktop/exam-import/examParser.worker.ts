import mammoth from 'mammoth'
import { setImmediate as nextTurn } from 'node:timers/promises'
import { parentPort } from 'node:worker_threads'
import type { ParserAnswer, ParserRequest } from './messages'
import { scanQuestions } from './scanQuestions'

let currentTask = ''

parentPort!.on('message', (request: ParserRequest) => {
  if (request.action === 'exam.parser.stop') currentTask = ''
  else void answer(request.uid, request.params.filePath)
})

async function answer(task: string, filePath: string) {
  currentTask = task
  const send = (result: Pick<ParserAnswer, 'data' | 'error'>) =>
    parentPort!.postMessage({ action: 'method.response', uid: task, ...result } satisfies ParserAnswer)
  try {
    const questions = await parse(filePath, () => currentTask === task)
    if (questions) send({ data: questions })
  } catch (error) {
    if (currentTask === task) send({ data: [], error: (error as Error).message || 'parse error' })
  }
}

/** Nothing when the task was given up. */
async function parse(filePath: string, isWanted: () => boolean) {
  const { value: html } = await mammoth.convertToHtml({ path: filePath }, { convertImage: noPictures })
  if (!isWanted()) return undefined
  const scan = scanQuestions(html)
  for (;;) {
    const step = scan.next()
    if (step.done) return step.value
    // Lets a stop or the next start come in.
    await nextTurn()
    if (!isWanted()) return undefined
  }
}

const noPictures = mammoth.images.imgElement(async () => ({ src: '' }))
