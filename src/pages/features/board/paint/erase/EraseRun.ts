import type { PaintLayer } from '../layer/PaintLayer'
import type { PaintWorker } from '../worker/PaintWorker'

/** "reset" closes an erase that has ended. */
export type EraseStatus = 'start' | 'moving' | 'end' | 'reset'

const retryMs = 10
/** Fewer polygons wait for more, this many times. */
const mostRetries = 3
const smallestBatch = 4

/** Hands what the eraser sweeps to the worker, batch by batch, as fast as the worker takes them. */
export class EraseRun {
  /** The worker changed a stroke. */
  eraseEffectChange = false
  /** Index just after the last polygon sent. */
  private eraseLatestIndex = 0
  private retryTime = mostRetries
  private isClosing = false
  private timer: ReturnType<typeof setTimeout> | undefined

  constructor(
    private readonly layer: PaintLayer,
    private readonly worker: Pick<PaintWorker, 'getStatus' | 'postMessageToWorker'>,
  ) {}

  handleErasePathChange(status: EraseStatus) {
    this.isClosing = status === 'reset'
    if (status !== 'start') this.sendNext()
  }

  /** A new worker gets everything again: what is erased already can't be erased twice. */
  sendAgain() {
    this.eraseLatestIndex = 0
    if (this.layer.erasePath.length) this.sendNext()
  }

  dispose() {
    clearTimeout(this.timer)
  }

  private sendNext = () => {
    clearTimeout(this.timer)
    const { erasePath } = this.layer
    const status = this.worker.getStatus()
    if (status === 'end') return this.resetEraseStatus()
    if (status !== 'free') return this.retry()
    if (!this.layer.objects.length) this.eraseLatestIndex = erasePath.length
    if (this.eraseLatestIndex === erasePath.length) return this.isClosing ? this.resetEraseStatus() : undefined

    // The last polygon of the batch before comes again, so that no gap is left between them.
    const batch = erasePath.slice(Math.max(0, this.eraseLatestIndex - 1))
    if (batch.length < smallestBatch && this.retryTime > 0) {
      this.retryTime -= 1
      return this.retry()
    }
    this.retryTime = mostRetries
    this.eraseLatestIndex = erasePath.length
    this.worker.postMessageToWorker({ paint: { type: 'process_move', erasePath: batch } })
    if (this.isClosing) this.retry()
  }

  private retry() {
    this.timer = setTimeout(this.sendNext, retryMs)
  }

  resetEraseStatus() {
    clearTimeout(this.timer)
    this.layer.erasePath = []
    this.eraseLatestIndex = 0
    this.retryTime = mostRetries
    this.isClosing = false
    if (!this.eraseEffectChange) return
    this.eraseEffectChange = false
    this.layer.fire('event:data-change', { type: 'add', afterErase: true })
  }
}
