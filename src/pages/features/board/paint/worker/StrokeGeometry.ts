/*
 * Connects the layer with one worker. Strokes go out through the copy, eraser paths through the
 * erase run, and the answers come back to the listener, which passes a lasso result on and
 * exchanges cut strokes for their pieces. The copy is brought up to date before an erase or a
 * lasso, because the worker searches only what it was sent.
 */
import type { PathCommand } from '../data/PaintRecord'
import { EraseRun, type EraseStatus } from '../erase/EraseRun'
import type { PaintLayer } from '../layer/PaintLayer'
import type { PaintObject } from '../layer/PaintObject'
import { PaintStroke } from '../layer/PaintStroke'
import { PaintWorker } from './PaintWorker'
import type { CutStroke, LassoAnswer } from './PaintWorkerMessage'
import { WorkerCopy } from './WorkerCopy'

/** Cuts and finds the strokes of a canvas in a worker, and puts what the worker answers onto the canvas. */
export class StrokeGeometry {
  /** The worker's copy of the strokes. */
  readonly copy: WorkerCopy
  private readonly worker = new PaintWorker()
  private readonly eraseRun: EraseRun

  /** Throws where the page can't have a worker. */
  constructor(
    private readonly layer: PaintLayer,
    private readonly on: { selected(answer: LassoAnswer): void; erased(): void },
  ) {
    // Must come before any message, since one posted without a running worker is dropped.
    this.worker.initWorker()
    this.copy = new WorkerCopy(layer, this.worker)
    this.eraseRun = new EraseRun(layer, this.worker)
    this.worker.startListener({
      onAnswer: ({ type, paint }) => {
        if (type === 'process_select') on.selected(paint)
        else if (type === 'process_move' && paint.productData.length) this.exchangeErased(paint.productData)
      },
      onRestart: () => {
        // The strokes go first: a new worker has none, and an erase sent before them would cut
        // nothing.
        this.copy.reset()
        this.eraseRun.sendAgain()
      },
    })
  }

  handleErasePathChange(status: EraseStatus) {
    if (status === 'start') this.copy.updateWorkerData()
    this.eraseRun.handleErasePathChange(status)
  }

  resetEraseStatus() {
    this.eraseRun.resetEraseStatus()
  }

  /** The answer comes as `selected`. */
  getAreaIntersect(lasso: PathCommand[]) {
    this.copy.updateWorkerData()
    this.worker.postMessageToWorker({ paint: { type: 'process_select', selectPath: lasso } })
  }

  dispose() {
    this.eraseRun.dispose()
    this.copy.dispose()
    this.worker.dispose()
  }

  private exchangeErased(cuts: CutStroke[]) {
    const { layer } = this
    // Looked up by key, because two halves of a stroke can share an id.
    const objects = new Map(layer.objects.map((object) => [object.key, object]))
    const removed: PaintObject[] = []
    const allPieces: PaintObject[] = []
    for (const { obj, segments } of cuts) {
      // Leaves only the style, so a piece does not inherit the id or key of the stroke it came
      // from.
      const { id: _id, key, ...style } = obj
      const pieces = segments.map(({ path }) => new PaintStroke(path, style))
      allPieces.push(...pieces)
      const object = objects.get(key)
      // The object may have left the canvas while the worker was busy, and then there is nothing
      // to exchange.
      if (!object) continue
      layer.exchange(object, pieces)
      removed.push(object)
    }
    // The worker dropped the cut strokes and did not keep their pieces, so without this the next
    // erase or lasso would miss them.
    this.copy.send(allPieces)
    this.eraseRun.eraseEffectChange = true
    layer.clipRender(removed)
    this.on.erased()
  }
}
