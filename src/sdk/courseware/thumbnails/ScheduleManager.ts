/** Runs a task at once, beside the others. */
export const AT_ONCE = -1

const DEFAULT_IDLE_MS = 20
/** After this long a task runs even on a busy page. */
const LONGEST_WAIT_MS = 2000

type Task<Result> = () => Promise<Result>

interface Receiver {
  resolve(result: unknown): void
  reject(error: unknown): void
}

interface WaitingTask {
  task: Task<unknown>
  /** Idle milliseconds that must be left for it. */
  timeRemaining: number
  callback: Receiver[]
}

/** Runs tasks one by one while the page is idle. Requests of the same id share one run. */
export class ScheduleManager {
  private tasks = new Map<string, WaitingTask>()
  private immTasks = new Map<string, Receiver[]>()
  private isRunning = false

  /** Resolves with nothing when the task is dropped before it ran. */
  addTask<Result>(
    task: Task<Result>,
    taskId: string,
    { timeRemaining = 0 }: { timeRemaining?: number } = {},
  ): Promise<Result | undefined> {
    return new Promise((resolve, reject) => {
      const receiver: Receiver = { resolve: resolve as Receiver['resolve'], reject }
      if (timeRemaining === AT_ONCE) void this.runAtOnce(task, taskId, receiver)
      else {
        const callback = [...(this.tasks.get(taskId)?.callback ?? []), receiver]
        // An entry that is set again keeps its place in the queue.
        this.tasks.set(taskId, { task, timeRemaining: timeRemaining || DEFAULT_IDLE_MS, callback })
        this.startTasksLoop()
      }
    })
  }

  startTasksLoop() {
    if (this.isRunning) return
    this.isRunning = true
    this.requestTurn()
  }

  removeTask(taskId: string) {
    this.tasks.get(taskId)?.callback.forEach(({ resolve }) => resolve(undefined))
    this.tasks.delete(taskId)
  }

  clearTask() {
    for (const taskId of this.tasks.keys()) this.removeTask(taskId)
  }

  isTaskEmpty(): boolean {
    return this.tasks.size === 0
  }

  /** `latest` is when the next task runs, however little idle time there is. */
  private requestTurn(latest = performance.now() + LONGEST_WAIT_MS) {
    const timeout = Math.max(latest - performance.now(), 1)
    requestIdleCallback((deadline) => this.takeTurn(deadline, latest), { timeout })
  }

  private async takeTurn(deadline: IdleDeadline, latest: number) {
    const [next] = this.tasks
    if (next) {
      const [taskId, { task, timeRemaining, callback }] = next
      const isDue = deadline.didTimeout || performance.now() >= latest
      if (!isDue && deadline.timeRemaining() <= timeRemaining) return this.requestTurn(latest)
      this.tasks.delete(taskId)
      await settle(task, callback)
    }
    if (this.tasks.size > 0) this.requestTurn()
    else this.isRunning = false
  }

  private async runAtOnce(task: Task<unknown>, taskId: string, receiver: Receiver) {
    const running = this.immTasks.get(taskId)
    if (running) {
      running.push(receiver)
      return
    }
    const receivers = [receiver]
    this.immTasks.set(taskId, receivers)
    await settle(task, receivers)
    this.immTasks.delete(taskId)
  }
}

async function settle(task: Task<unknown>, receivers: Receiver[]) {
  try {
    const result = await task()
    receivers.forEach(({ resolve }) => resolve(result))
  } catch (error) {
    receivers.forEach(({ reject }) => reject(error))
  }
}
