/** An answer a test has planned for one endpoint. It is given once and wins over the real one. */
export interface PlannedAnswer {
  /** HTTP status; 200 when left out. */
  status?: number
  code?: string | number
  message?: string
  data?: unknown
  /** The whole HTTP body, for what the program's usual envelope can't express. */
  body?: unknown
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

/** What tests see and steer of a running program: its log and its planned answers. */
export class Control {
  readonly log: LoggedRequest[] = []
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

  take(endpoint: string): PlannedAnswer | undefined {
    return this.planned.get(endpoint)?.shift()
  }
}

/** True when the planned answer replaces the real one; a mere delay doesn't. */
export function replacesAnswer(planned: PlannedAnswer) {
  return Object.keys(planned).some((key) => key !== 'delayMs')
}
