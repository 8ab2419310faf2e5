/*
 * Keeps one worker thread and at most one pending task. A start or stop first settles the old
 * task, then posts a request; the thread's answer settles the new one if the uids match. When the
 * thread fails or exits, the task is rejected and the next request creates another thread.
 */
import type { ParsedExamQuestion } from '@shared/channels/examParse'
import type { Logger } from '@shared/logger'
import { nanoid } from 'nanoid'
import type { Worker } from 'node:worker_threads'
import type { ParserAnswer, ParserRequest } from './messages'

interface Task {
  uid: string
  resolve(questions?: ParsedExamQuestion[]): void
  reject(failure: Error): void
}

/** Reads Word documents in a thread of their own, one at a time. The thread stays for later documents. */
export class ExamParser {
  private worker?: Worker
  private task?: Task

  constructor(
    private readonly createWorker: () => Worker,
    private readonly logger: Pick<Logger, 'error'>,
  ) {}

  initWorker() {
    return (this.worker ??= this.startWorker())
  }

  /** Resolves with nothing when it is stopped or when another document comes first. */
  startParse(filePath: string): Promise<ParsedExamQuestion[] | undefined> {
    // The old uid is about to be forgotten, so no answer could settle this promise later and its
    // caller would wait forever.
    this.task?.resolve()
    return new Promise((resolve, reject) => {
      const uid = nanoid(8)
      this.task = { uid, resolve, reject }
      this.post({ action: 'exam.parser.start', uid, params: { filePath } })
    })
  }

  stopParse() {
    this.task?.resolve()
    this.task = undefined
    this.post({ action: 'exam.parser.stop', uid: nanoid(8), params: {} })
  }

  private post(request: ParserRequest) {
    this.initWorker().postMessage(request)
  }

  private startWorker() {
    const worker = this.createWorker()
    // An idle thread would otherwise keep the process from exiting.
    worker.unref()
    worker.on('message', ({ uid, error, cause, data }: ParserAnswer) => {
      // An answer may already be under way when its task is stopped or replaced. It must not
      // settle the task that came after.
      if (this.task?.uid !== uid) return
      const { resolve, reject } = this.task
      this.task = undefined
      if (error) reject(new Error(error, { cause }))
      else resolve(data)
    })
    worker.on('error', (error) => {
      this.logger.error('exams-paser worker error', error)
      this.lose(worker, error)
    })
    worker.on('exit', () => this.lose(worker, new Error('parse error')))
    return worker
  }

  private lose(worker: Worker, failure: Error) {
    // An error is followed by an exit, so this runs twice for one thread. By the second time a new
    // thread may be at work, and its task must survive.
    if (this.worker !== worker) return
    this.worker = undefined
    this.task?.reject(failure)
    this.task = undefined
  }
}
