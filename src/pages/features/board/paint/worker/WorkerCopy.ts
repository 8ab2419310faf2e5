import type { PaintRecord } from '../data/PaintRecord'
import type { PaintObject } from '../layer/PaintObject'
import type { PaintLayer } from '../layer/PaintLayer'
import type { PaintWorker } from './PaintWorker'

const gatherMs = 16

/** Keeps the worker's copy of the strokes like the canvas. Each object's record is sent when it is new or has changed. */
export class WorkerCopy {
  private workerTimer: ReturnType<typeof setTimeout> | undefined

  constructor(
    private readonly layer: PaintLayer,
    private readonly worker: Pick<PaintWorker, 'postMessageToWorker'>,
  ) {}

  /** Changes that come close together are sent as one. */
  updateWorkerDataSoon() {
    clearTimeout(this.workerTimer)
    this.workerTimer = setTimeout(() => this.updateWorkerData(), gatherMs)
  }

  updateWorkerData() {
    clearTimeout(this.workerTimer)
    // A lifted object has its place only once it is put back.
    const lifted = new Set(this.layer.lifted)
    this.send(this.layer.objects.filter((object) => !object.isProcessed && !lifted.has(object)))
  }

  send(objects: readonly PaintObject[]) {
    if (objects.length)
      this.worker.postMessageToWorker({
        paint: { type: 'process_data', operate: 'update', objs: objects.map(markedRecord) },
      })
  }

  remove(objects: readonly PaintObject[]) {
    this.worker.postMessageToWorker({
      paint: { type: 'process_data', operate: 'remove', objs: objects.map(({ key }) => key) },
    })
  }

  reset() {
    this.worker.postMessageToWorker({
      paint: { type: 'process_data', operate: 'reset', objs: this.layer.objects.map(markedRecord) },
    })
  }

  dispose() {
    clearTimeout(this.workerTimer)
  }
}

function markedRecord(object: PaintObject): PaintRecord {
  const record = object.toRecord()
  object.isProcessed = true
  return record
}
