import type { PaintWorkerAnswer, PaintWorkerMessage } from './PaintWorkerMessage'

export type PaintWorkerStatus = 'start' | 'free' | 'processing' | 'end'

/** A worker that fails this often without any work done in between will not do better the next time. */
const mostFailures = 3

const startPaintWorker = () =>
  new Worker(new URL('./paint.worker.ts', import.meta.url), { type: 'module', name: 'Paint-Worker' })

interface PaintWorkerListeners {
  onAnswer(answer: PaintWorkerAnswer): void
  /** The worker failed. A new one has taken its place and knows nothing yet. */
  onRestart(): void
}

/** The page's end of the worker that does the geometry of one canvas. */
export class PaintWorker {
  private worker: Worker | undefined
  private listeners: PaintWorkerListeners | undefined
  private status: PaintWorkerStatus = 'start'
  private unanswered = 0
  private failures = 0

  constructor(private readonly start = startPaintWorker) {}

  initWorker() {
    const worker = this.start()
    worker.addEventListener('message', ({ data }: MessageEvent<PaintWorkerAnswer>) => {
      if (data.type !== 'process_data') this.failures = 0
      this.listeners?.onAnswer(data)
      // Only now, so that a message sent in reply keeps the worker busy.
      this.unanswered -= 1
      if (!this.unanswered) this.status = 'free'
    })
    worker.addEventListener('error', () => this.restart())
    this.worker = worker
    this.unanswered = 0
    this.status = 'free'
  }

  startListener(listeners: PaintWorkerListeners) {
    this.listeners = listeners
  }

  postMessageToWorker(message: PaintWorkerMessage) {
    if (!this.worker) return
    this.unanswered += 1
    this.status = 'processing'
    this.worker.postMessage(message)
  }

  /** "free" when every message is answered. */
  getStatus(): PaintWorkerStatus {
    return this.status
  }

  dispose() {
    this.worker?.terminate()
    this.worker = undefined
    this.status = 'end'
  }

  private restart() {
    this.dispose()
    this.failures += 1
    if (this.failures >= mostFailures) return
    this.initWorker()
    this.listeners?.onRestart()
  }
}
