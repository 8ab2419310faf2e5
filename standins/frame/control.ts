import { setTimeout as wait } from 'node:timers/promises'
import { Trouble } from './trouble'

/** An answer a test has planned for one endpoint. It is given once and wins over the real one. */
export interface PlannedAnswer {
  /** HTTP status; 200 when left out. */
  status?: number
  code?: string | number
  message?: string
  data?: unknown
  /** The whole HTTP body, for what the program's usual envelope can't express. */
  body?: unknown
  /** The answer as it goes over the line, for what isn't even JSON. */
  text?: string
  /** Waits first. With nothing else given, the real answer follows. */
  delayMs?: number
  /** Ends the connection instead of answering. */
  drop?: boolean
}

export interface LoggedRequest {
  at: number
  /** `GET /path` for HTTP, the method's name for messages over a socket. */
  endpoint: string
  query?: Record<string, string>
  headers?: Record<string, string>
  body: unknown
}

/** Enough for the longest test; older entries are dropped, so that a demo school can run for days. */
const longestLog = 5000

/** What tests see and steer of a running program: its log, its planned answers and what is wrong with it. */
export class Control {
  readonly log: LoggedRequest[] = []
  readonly trouble = new Trouble()
  private readonly planned = new Map<string, PlannedAnswer[]>()

  record(request: Omit<LoggedRequest, 'at'>) {
    this.log.push({ at: Date.now(), ...request })
    if (this.log.length > longestLog) this.log.splice(0, longestLog / 10)
  }

  /** Several answers for one endpoint are given one after the other. */
  plan(answers: Record<string, PlannedAnswer | PlannedAnswer[]>) {
    for (const [endpoint, answer] of Object.entries(answers)) {
      this.planned.set(endpoint, [...(this.planned.get(endpoint) ?? []), ...[answer].flat()])
    }
  }

  /** Resolves when it is time to answer, with what to say in place of the real answer. */
  async take(endpoint: string): Promise<PlannedAnswer | undefined> {
    const planned = this.planned.get(endpoint)?.shift()
    if (planned?.delayMs) await wait(planned.delayMs)
    const troubled = await this.trouble.meet(endpoint)
    return planned && replacesAnswer(planned) ? planned : troubled
  }
}

/** A mere delay doesn't. */
const replacesAnswer = (planned: PlannedAnswer) => Object.keys(planned).some((key) => key !== 'delayMs')
