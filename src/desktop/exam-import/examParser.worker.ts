/*
 * Answers a start with the questions of a Word file, or with an error, under the uid of that
 * start. Reading is asynchronous, so several runs may overlap; currentTask names the latest, and
 * the others end without an answer.
 */
import { setImmediate as nextTurn } from 'node:timers/promises'
import { parentPort } from 'node:worker_threads'
import type { ParserAnswer, ParserRequest } from './messages'
import { scanQuestions } from './questions/scanQuestions'
import { readWordLines } from './word/readWordLines'

let currentTask = ''

parentPort!.on('message', (request: ParserRequest) => {
  if (request.action === 'exam.parser.stop') currentTask = ''
  else void answer(request.uid, request.params.filePath)
})

async function answer(task: string, filePath: string) {
  currentTask = task
  const send = (result: Pick<ParserAnswer, 'data' | 'error' | 'cause'>) =>
    parentPort!.postMessage({ action: 'method.response', uid: task, ...result } satisfies ParserAnswer)
  try {
    const lines = await readWordLines(filePath)
    // Lets a stop or the next start come in.
    await nextTurn()
    // The scan is synchronous and can't be interrupted, so this is the last chance to skip it.
    if (currentTask === task) send({ data: scanQuestions(lines) })
  } catch (error) {
    if (currentTask !== task) return
    const { message, cause } = error as Error
    send({ data: [], error: message || 'parse error', cause: cause ? String(cause) : undefined })
  }
}
