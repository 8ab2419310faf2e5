/** Call `next` once when the job is done. The following job gets the value. */
export type Job<Value> = (next: (value?: Value) => void, value?: Value) => void

/** Runs jobs strictly one after another. */
export class JobQueue<Value = void> {
  private jobs: Job<Value>[] = []
  private isRunning = false

  push(job: Job<Value>) {
    this.jobs.push(job)
  }

  getLength(): number {
    return this.jobs.length
  }

  /** The job that is running still comes to its end. */
  clear() {
    this.jobs = []
  }

  stop() {
    this.isRunning = false
  }

  /** Not while a job is running: there would be two rows of them. */
  start() {
    this.isRunning = true
    this.next()
  }

  private readonly next = (value?: Value) => {
    if (this.isRunning) this.jobs.shift()?.(this.next, value)
  }
}
