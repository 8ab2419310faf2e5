/*
 * Connects the exam parse channel to the parser. A start hands the path to the parser and waits;
 * the outcome goes to the registered listeners as either a failure text or a list of questions,
 * not to the caller. A parse that was stopped or replaced ends without a word to them.
 */
import type { Served } from '@shared/channels/channelContract'
import { examParseChannel, type ExamParseCommands, type ParsedExamQuestion } from '@shared/channels/examParse'
import type { Logger } from '@shared/logger'
import { Worker } from 'node:worker_threads'
import { serveChannel } from '../channels'
import { injectLogger } from '../logging'
import { ExamParser } from './ExamParser'

type FinishListener = (failure?: string, questions?: ParsedExamQuestion[]) => void

/** From the folder that the desktop process is built into. */
const startWorker = () => new Worker(new URL('./exam-import/examParser.worker.js', import.meta.url))

/** Reads exam papers that teachers have written in Word. */
@injectLogger
export class ExamParseService implements Served<ExamParseCommands> {
  private readonly parser: ExamParser
  private readonly listeners = new Set<FinishListener>()

  constructor(
    private readonly logger: Pick<Logger, 'error'>,
    createWorker: () => Worker = startWorker,
  ) {
    this.parser = new ExamParser(createWorker, logger)
    serveChannel(examParseChannel, this)
  }

  init() {
    this.parser.initWorker()
  }

  /** The questions go to the listeners. */
  async start(path: string) {
    try {
      const questions = await this.parser.startParse(path)
      // Undefined means stopped or replaced. A paper in which no question was found gives an empty
      // array, which is truthy and therefore still reported.
      if (questions) this.tell(undefined, questions)
    } catch (error) {
      this.logger.error('exams-paser failed', error, (error as Error).cause)
      this.tell((error as Error).message || 'parse error', undefined)
    }
  }

  stop() {
    this.parser.stopParse()
  }

  onParseFinish(listener: FinishListener) {
    this.listeners.add(listener)
    // The caller gets a function that removes this listener again. As the listeners are a set, one
    // that is added twice is called once and gone after one removal.
    return () => void this.listeners.delete(listener)
  }

  private tell(...result: Parameters<FinishListener>) {
    for (const listener of this.listeners) listener(...result)
  }
}
