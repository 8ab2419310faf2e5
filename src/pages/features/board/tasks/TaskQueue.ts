/** More tasks at a time would slow the page itself. */
const mostWorkers = 4
const mostIdleWorkers = 2

export interface Task<Data = unknown, Answer = unknown> {
  data: Data
  /** Gets the worker's answer, or the event of its failure. */
  cb(answer: Answer | { error: ErrorEvent }): void
}

/** Runs tasks on a few workers of the same kind, first in first out. */
export class TaskQueue<Data = unknown, Answer = unknown> {
  readonly tasks: Task<Data, Answer>[] = []
  readonly idleWorkers: Worker[] = []
  readonly busyWorkers = new Set<Worker>()

  constructor(private readonly startWorker: () => Worker) {}

  get workersCount() {
    return this.idleWorkers.length + this.busyWorkers.size
  }

  /** Returns what takes the task back, as long as it has not begun. */
  addTask(task: Task<Data, Answer>): () => void {
    this.tasks.push(task)
    this.executeTask()
    return () => {
      const index = this.tasks.indexOf(task)
      if (index >= 0) this.tasks.splice(index, 1)
    }
  }

  private executeTask() {
    if (!this.tasks.length) {
      while (this.idleWorkers.length > mostIdleWorkers) this.idleWorkers.shift()!.terminate()
      return
    }
    const worker = this.idleWorkers.shift() ?? (this.workersCount < mostWorkers ? this.startWorker() : undefined)
    if (!worker) return
    this.busyWorkers.add(worker)
    const { data, cb } = this.tasks.shift()!
    const finish = (answer: Answer | { error: ErrorEvent }) => {
      worker.onmessage = null
      worker.onerror = null
      this.busyWorkers.delete(worker)
      this.idleWorkers.push(worker)
      try {
        cb(answer)
      } finally {
        this.executeTask()
      }
    }
    worker.onmessage = (event: MessageEvent<Answer>) => finish(event.data)
    worker.onerror = (error) => finish({ error })
    worker.postMessage(data)
  }
}
