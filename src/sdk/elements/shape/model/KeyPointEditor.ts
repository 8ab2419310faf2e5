import { recordStep } from '../../../editing/history/recordStep'
import { DisposableStore } from '../../../kernel/base/Disposable'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { DrawLayerType, IDrawLayerService, type CurveDrawingResult } from '../../../kernel/ids/IDrawLayerService'
import type { ShapeController } from './ShapeController'

/** Shows the key points of a freehand shape on a layer over the slide, where they can be moved. */
export class KeyPointEditor {
  private subscriptions = new DisposableStore()

  constructor(private shape: ShapeController) {}

  open() {
    const history = serviceAccessor.historyService
    this.subscriptions.clear()
    const layer = orvuDepsContainer.get(IDrawLayerService).newCustomCurve({
      shapeType: DrawLayerType.SHAPE,
      ...this.outline,
      onDrawingUpdate: (drawn) => {
        this.store(drawn)
        layer.updateProps(this.outline)
      },
      onDrawingFinish: () => this.subscriptions.clear(),
      onDrawingCancel: () => this.subscriptions.clear(),
    })
    const follow = () => {
      try {
        layer.updateProps(this.outline)
      } catch {
        // Other slides and other drawings take the layer away without a word.
        this.subscriptions.clear()
      }
    }
    this.subscriptions.add(history.onAfterUndo(follow))
    this.subscriptions.add(history.onAfterRedo(follow))
  }

  private store({ x, y, width, height, path }: CurveDrawingResult) {
    if (width === 0 || height === 0) return
    recordStep(() => {
      this.shape.updatePosition({ x, y })
      this.shape.resize(width, height)
      this.shape.setPath(path)
    })
  }

  private get outline() {
    const { x, y } = this.shape.getPositionInfo()
    return { path: this.shape.getPath(), offsetX: x, offsetY: y }
  }
}
