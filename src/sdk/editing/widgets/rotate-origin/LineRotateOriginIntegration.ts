import { DisposableStore } from '../../../kernel/base/Disposable'
import type { Point } from '../../../kernel/base/PositionInfo'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { IElementService } from '../../../kernel/ids/IElementService'
import { ITransformService } from '../../../kernel/ids/ITransformService'
import { rotatePoint } from '../../../kernel/utils/rotation'
import type { ElementModel, RotateOriginStrategy } from '../../../model/ElementModel'
import { rotateOriginOnSlide } from '../MultiElementRotateController'

/** Half the width, in slide units, within which an origin counts as being on the line. */
const LINE_REACH = 2

type LineRotateOriginContext =
  /** As a share of the way from the line's start to its end. */
  | { rotateOriginOnLine: true; lengthScaleWhenOnLine: number }
  | { rotateOriginOnLine: false; renderRotateOriginPointInSlide: Point }

/**
 * Keeps the rotate origin of a line while the line is resized: on the line it keeps its share of the length, beside it
 * its place on the slide. Line-like elements derive their own, with their end points.
 */
export class LineRotateOriginIntegration implements RotateOriginStrategy {
  protected elementModel?: ElementModel
  private disposableList = new DisposableStore()
  private lineRotateOriginContext?: LineRotateOriginContext

  /** Start and end, from the top left corner of the unturned element. */
  getEndPoints(): [start: Point, end: Point] {
    throw new Error('子类应该实现该方法getEndPoints')
  }

  onWidgetInitialize(elementModel: ElementModel) {
    this.elementModel = elementModel
    this.disposableList.add(
      this.elementService.onElementResize(({ id }) => {
        if (id !== elementModel.id) return
        this.updateLineRotateOrigin()
        this.updateLineRotateOriginContext()
      }),
    )
    this.disposableList.add(
      orvuDepsContainer.get(ITransformService).onElementEndMove(({ elementId }) => {
        if (elementId === elementModel.id) this.updateLineRotateOriginContext()
      }),
    )
    this.updateLineRotateOriginContext()
  }

  onWidgetDispose() {
    this.disposableList.clear()
  }

  onSaveRotateOriginPoint() {
    this.updateLineRotateOriginContext()
  }

  updateLineRotateOriginContext() {
    this.lineRotateOriginContext = this.isRotateOriginPointOnLine()
      ? { rotateOriginOnLine: true, lengthScaleWhenOnLine: this.getRotateOriginPointVectorLengthScale() }
      : { rotateOriginOnLine: false, renderRotateOriginPointInSlide: this.getRenderRotateOriginPointInSlide() }
  }

  /** After a resize. */
  updateLineRotateOrigin() {
    const context = this.lineRotateOriginContext
    if (!context || !this.elementModel) return
    this.elementModel.ctrlElement.setRotateOriginFromOffsetLocation(
      context.rotateOriginOnLine
        ? this.pointOnLine(context.lengthScaleWhenOnLine)
        : this.offsetOf(context.renderRotateOriginPointInSlide),
    )
  }

  isRotateOriginPointOnLine() {
    const [start, end] = this.getEndPoints()
    const origin = this.originOffset
    const [dx, dy] = [end.x - start.x, end.y - start.y]
    const length = Math.hypot(dx, dy)
    const along = ((origin.x - start.x) * dx + (origin.y - start.y) * dy) / length
    const beside = Math.abs((origin.x - start.x) * dy - (origin.y - start.y) * dx) / length
    return along >= 0 && along <= length && beside <= LINE_REACH
  }

  getRotateOriginPointVectorLengthScale() {
    const [start, end] = this.getEndPoints()
    const origin = this.originOffset
    const length = Math.hypot(end.x - start.x, end.y - start.y)
    return length === 0 ? 0 : Math.hypot(origin.x - start.x, origin.y - start.y) / length
  }

  getRenderRotateOriginPointInSlide() {
    return rotateOriginOnSlide(this.elementService.getPositionInfo(this.elementModel!.id))
  }

  private pointOnLine(share: number): Point {
    const [start, end] = this.getEndPoints()
    return { x: start.x + (end.x - start.x) * share, y: start.y + (end.y - start.y) * share }
  }

  /** From the slide to the unturned element. */
  private offsetOf(slidePoint: Point): Point {
    const { x, y, width, height, rotation } = this.elementService.getPositionInfo(this.elementModel!.id)
    const point = rotatePoint(slidePoint, -rotation, { x: x + width / 2, y: y + height / 2 })
    return { x: point.x - x, y: point.y - y }
  }

  private get originOffset() {
    return this.elementModel!.ctrlElement.getRotateOriginPointOffsetLocation()
  }

  private get elementService() {
    return orvuDepsContainer.get(IElementService)
  }
}
