/** Work on the courseware never overlaps: each job starts when the one before has really ended. */
export class WorkLine {
  private last: Promise<unknown> = Promise.resolve()
  private running?: AbortController

  run<Result>(job: (signal: AbortSignal) => Promise<Result>): Promise<Result> {
    const result = this.last.then(() => {
      this.running = new AbortController()
      return job(this.running.signal)
    })
    this.last = result.catch(() => {
      // The caller hears of it.
    })
    return result
  }

  /** The running job gives up its requests and ends soon. */
  abort(reason?: string) {
    this.running?.abort(reason)
  }
}
