/*
 * Backs the marker of one element's rotate origin: it decides when the marker shows, where it is
 * drawn and what a drag writes back to the element. `initialize` has to come first, since it
 * fetches the model, follows the element's events and starts the integration. During a drag
 * `updateRenderLocation` gives the drawing position and `cacheLogicLocation` holds the pending
 * offset, which `saveLogicLocation` then writes to the element. `dispose` ends the integration and
 * the subscriptions.
 */
import { DisposableStore } from '../../../kernel/base/Disposable'
import type { Point } from '../../../kernel/base/PositionInfo'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { IElementService } from '../../../kernel/ids/IElementService'
import { IModelService } from '../../../kernel/ids/IModelService'
import { ISelectionService } from '../../../kernel/ids/ISelectionService'
import { ISlideService } from '../../../kernel/ids/ISlideService'
import type {
  WidgetContext,
  WidgetController,
  WidgetUpdateContext,
  WidgetViewContext,
} from '../../../kernel/ids/WidgetConfig'
import { rotatePoint } from '../../../kernel/utils/rotation'
import type { ElementModel, RotateOriginStrategy } from '../../../model/ElementModel'
import { recordStep } from '../../history/recordStep'
import { EmptyRotateOriginIntegration } from './EmptyRotateOriginIntegration'

export interface RotateOriginViewState {
  isVisible: boolean
  isActive: boolean
}

/**
 * Shared, and also handed out as the offset when there is no model, so it must not be changed in
 * place.
 */
const noMove: Point = { x: 0, y: 0 }
let widgetCount = 0

/** What the marker of an element's rotate origin does. Offsets count from the element's unturned top left corner. */
export class RotateOriginController implements WidgetController {
  readonly widgetKey: string
  private relatedElementId: string
  private disposableItems = new DisposableStore()
  private isElementRotating = false
  private elementModel?: ElementModel
  private integration: RotateOriginStrategy = new EmptyRotateOriginIntegration()
  private viewContext?: WidgetViewContext<RotateOriginViewState>
  /** Where the marker was dragged to. */
  private logicOffsetLocationInElement?: Point

  constructor({ targetElementId }: WidgetContext) {
    if (!targetElementId)
      throw new Error('targetElementId为空。请检查是否跳过了canAttach方法进行了实例化或者是否设置了targetElementId')
    this.relatedElementId = targetElementId
    // The counter belongs to the module, so two controllers never share a key, even for the same
    // element; `WidgetManager` files widgets under it.
    this.widgetKey = `rotate-origin-widget${++widgetCount}`
  }

  initialize(viewContext: WidgetViewContext<RotateOriginViewState>) {
    this.viewContext = viewContext
    this.elementModel = orvuDepsContainer.get(IModelService).getModelSync(this.relatedElementId)
    // Without a model nothing is followed, the empty integration stays for `dispose` to call, and
    // `showRotateOrigin` is false, so updates keep the marker hidden.
    if (!this.elementModel) return
    this.followElement(this.elementModel)
    this.integration = this.elementModel.integrationMap.rotateOriginPoint ?? this.integration
    this.integration.onWidgetInitialize(this.elementModel)
  }

  updateController({ isElementResizing }: Pick<WidgetUpdateContext, 'isElementResizing'>) {
    const isVisible = !isElementResizing && !this.shouldHideWhenRotating && this.showRotateOrigin
    this.viewContext?.updateViewState({ isVisible })
  }

  dispose() {
    this.integration.onWidgetDispose()
    this.logicOffsetLocationInElement = undefined
    this.disposableItems.clear()
  }

  /** Members of groups lie where their group puts them. */
  getElementLocationInSlide(): Point {
    const { x, y } = this.positionInfo
    return { x, y }
  }

  refreshRenderLocation(): Point {
    return this.updateRenderLocation(noMove)
  }

  /** Where to draw the marker, in page pixels from the element's corner. `delta` is how far it was dragged. */
  updateRenderLocation(delta: Point): Point {
    // The drag is added after the turn and before the scale, so `delta` is in slide units. For a
    // 100 by 50 element turned 180 degrees, offset (0, 0) lands on (100, 50); a delta of (10, 0)
    // makes it (110, 50), and a scale of 0.5 gives (55, 25).
    return this.fitToViewBox(this.transformRenderRotateOriginPoint(this.rotateOriginOffsetLocation, delta))
  }

  cacheLogicLocation(delta: Point) {
    const offset = this.rotateOriginOffsetLocation
    // The drag is measured on the slide but the offset in the unturned element, so it is turned
    // back first: at 180 degrees, 10 to the right becomes 10 to the left. `delta` is the whole
    // drag so far, because each call starts again from the model's offset.
    const { x, y } = this.transformToInitialContext(delta)
    this.logicOffsetLocationInElement = { x: offset.x + x, y: offset.y + y }
  }

  saveLogicLocation() {
    const offset = this.logicOffsetLocationInElement
    // With no drag cached there is nothing to write, so no step is recorded.
    if (!this.elementModel || !offset) return
    const { ctrlElement } = this.elementModel
    recordStep(() => ctrlElement.setRotateOriginFromOffsetLocation(offset))
    // Has to follow the write: `LineRotateOriginIntegration` reads the new origin back from the
    // element instead of using the argument.
    this.integration.onSaveRotateOriginPoint(offset)
    this.logicOffsetLocationInElement = undefined
  }

  get showRotateOrigin() {
    return Boolean(this.elementModel?.ctrlElement.getShowRotateOrigin())
  }

  private transformRenderRotateOriginPoint(offset: Point, delta = noMove): Point {
    const { width, height, rotation } = this.positionInfo
    const { x, y } = rotatePoint(offset, rotation, { x: width / 2, y: height / 2 })
    return { x: x + delta.x, y: y + delta.y }
  }

  private fitToViewBox({ x, y }: Point): Point {
    const scale = orvuDepsContainer.get(ISlideService).getScaleRatio()
    return { x: x * scale, y: y * scale }
  }

  private transformToInitialContext(vector: Point) {
    return rotatePoint(vector, -this.positionInfo.rotation)
  }

  private get rotateOriginOffsetLocation() {
    return this.elementModel?.ctrlElement.getRotateOriginPointOffsetLocation() ?? noMove
  }

  /** Several elements turn about another point than their own. */
  private get shouldHideWhenRotating() {
    return this.isElementRotating && orvuDepsContainer.get(ISelectionService).getSelectedElementIds().length > 1
  }

  private get positionInfo() {
    return orvuDepsContainer.get(IElementService).getPositionInfo(this.relatedElementId)
  }

  private followElement({ ctrlElement }: ElementModel) {
    const elementService = orvuDepsContainer.get(IElementService)
    const isOwn = (elementIds: string[]) => elementIds.includes(this.relatedElementId)
    this.disposableItems.add(
      elementService.onElementsStartRotate(({ elementIds }) => {
        if (!isOwn(elementIds)) return
        this.isElementRotating = true
        if (elementIds.length === 1) this.viewContext?.updateViewState({ isActive: true })
      }),
    )
    this.disposableItems.add(
      elementService.onElementsFinishRotate(({ elementIds }) => {
        if (!isOwn(elementIds)) return
        this.isElementRotating = false
        // `isElementRotating` is already false here, so this brings back a marker that was hidden
        // while several elements turned.
        if (elementIds.length === 1) this.viewContext?.updateViewState({ isActive: false })
        else this.updateController({ isElementResizing: false })
      }),
    )
    this.disposableItems.add(
      ctrlElement.onElementMoving(({ id }) => {
        // The marker stays hidden after the move until `updateController` works out its visibility
        // again.
        if (id === this.relatedElementId) this.viewContext?.updateViewState({ isVisible: false })
      }),
    )
  }
}
