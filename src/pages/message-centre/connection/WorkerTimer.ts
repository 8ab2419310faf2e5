/**
 * Runs intervals in a web worker and calls their callbacks on the page. Commands go to the worker
 * with a number for each interval, and its reports come back with the same number, which finds the
 * callback. The worker is started by the first command and then kept for all later ones.
 */
export type WorkerCommand =
  | { command: 'interval:start'; interval: number; id: number }
  | { command: 'interval:clear'; id: number }

export interface WorkerReport {
  message: 'interval:started' | 'interval:tick' | 'interval:cleared'
  id: number
}

export interface IntervalTimer {
  setInterval(callback: () => void, intervalMs: number): number
  clearInterval(id: number): void
}

/** Intervals that keep their pace while the page is in the background. */
class WorkerIntervals implements IntervalTimer {
  private readonly callbacks = new Map<number, () => void>()
  private nextId = 0
  private worker?: Worker

  setInterval(callback: () => void, interval: number) {
    const id = this.nextId++
    this.callbacks.set(id, callback)
    this.tell({ command: 'interval:start', interval, id })
    return id
  }

  clearInterval(id: number) {
    // The callback stays until the worker confirms, so a tick already on its way can still run it
    // once.
    this.tell({ command: 'interval:clear', id })
  }

  private tell(command: WorkerCommand) {
    this.worker ??= this.startWorker()
    this.worker.postMessage(command)
  }

  private startWorker() {
    const worker = new Worker(new URL('./intervals.worker.ts', import.meta.url), { type: 'module' })
    worker.addEventListener('message', ({ data: { message, id } }: MessageEvent<WorkerReport>) => {
      if (message === 'interval:tick') this.callbacks.get(id)?.()
      if (message === 'interval:cleared') this.callbacks.delete(id)
    })
    return worker
  }
}

/** All connections of the page share it. */
export const WorkerTimer: IntervalTimer = new WorkerIntervals()
