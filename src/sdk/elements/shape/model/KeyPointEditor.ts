import { recordStep } from '../../../editing/history/recordStep'
import paper from '../../../kernel/base/paper'
import { DisposableStore } from '../../../kernel/base/Disposable'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { DrawLayerType, IDrawLayerService, type CurveDrawingResult } from '../../../kernel/ids/IDrawLayerService'
import type { ShapeController } from './ShapeController'
import { outlineOnSlide, shapeOfOutline } from './slideOutline'

/** Shows the key points of a freehand shape on a layer over the slide, where they can be moved. */
export class KeyPointEditor {
  private subscriptions = new DisposableStore()
  private shapeId = ''

  constructor(private shape: ShapeController) {}

  open(shapeId: string) {
    this.shapeId = shapeId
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
        if (this.isOnSlide) return layer.updateProps(this.outline)
        // A point of a shape that undo has taken away would make a step that nobody sees.
        orvuDepsContainer.get(IDrawLayerService).removeDrawLayer()
      } catch {
        // Other slides and other drawings take the layer away without a word.
      }
      this.subscriptions.clear()
    }
    this.subscriptions.add(history.onAfterUndo(follow))
    this.subscriptions.add(history.onAfterRedo(follow))
  }

  private store(drawn: CurveDrawingResult) {
    if (drawn.width === 0 || drawn.height === 0) return
    const outline = new paper.CompoundPath(drawn.path)
    outline.translate(new paper.Point(drawn.x, drawn.y))
    const { x, y, width, height, path } = shapeOfOutline(outline.pathData, this.boxes)
    recordStep(() => {
      this.shape.updatePosition({ x, y })
      this.shape.resize(width, height)
      this.shape.setPath(path)
      const [, rootId, ...inner] = this.way
      if (inner.length > 0) serviceAccessor.groupService.updateGroupRect(rootId)
    })
  }

  private get outline() {
    return { path: outlineOnSlide(this.shape.getPath(), this.boxes), offsetX: 0, offsetY: 0 }
  }

  private get isOnSlide() {
    return this.way.length > 0
  }

  /** From the slide through the groups to the shape. */
  private get way() {
    return serviceAccessor.groupService.getGroupPath(this.shapeId)
  }

  private get boxes() {
    return this.way.slice(1).map((id) => serviceAccessor.modelService.getModelSync(id)!.ctrlElement.getPositionInfo())
  }
}
