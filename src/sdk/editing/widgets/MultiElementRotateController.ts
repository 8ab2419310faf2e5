import { cloneDeep } from 'lodash-es'
import type { Point, PositionInfo, Rect } from '../../kernel/base/PositionInfo'
import type { AlignRect, IAlignService } from '../../kernel/ids/IAlignService'
import type { IElementService } from '../../kernel/ids/IElementService'
import { WidgetMode } from '../../kernel/ids/IWidgetService'
import { os } from '../../kernel/utils/os'
import { centerOf, getElementRectAfterRotate, unionOfRects } from '../../kernel/utils/rectangles'
import { calRotationDegree, positiveNormalizeRotateAngle, rotatePoint } from '../../kernel/utils/rotation'

export type ElementRect = PositionInfo & { id: string }

/** Where the rotate origin of an element lies on the slide. */
export function rotateOriginOnSlide(rect: PositionInfo): Point {
  const { x, y, width, height, rotation, rotateOrigin } = rect
  return rotatePoint({ x: x + width * rotateOrigin.x, y: y + height * rotateOrigin.y }, rotation, centerOf(rect))
}

/**
 * Where elements lie while the handle that turns them is dragged. One element turns about its own rotate origin;
 * several turn as one figure about the centre of the box around them. Writes no model. Slide units and degrees.
 */
export class MultiElementRotateController {
  private refCenter: Point = { x: 0, y: 0 }
  /** What the pointer's turn is added to. */
  private refRotation = 0
  /** What the pointer turns about. */
  private refOriginPoint: Point = { x: 0, y: 0 }
  private originElementRects: ElementRect[] = []
  private rotationMode = WidgetMode.INDEPENDENT
  /** The turn is measured from the first move, not from the press. */
  private mouseStartPoint?: Point
  private elementService?: IElementService
  private alignService?: IAlignService

  /** Without an align service, angles don't snap. */
  init(elementService: IElementService, alignService?: IAlignService) {
    this.elementService = elementService
    this.alignService = alignService
  }

  /** `targetId` when exactly one element is selected. */
  rotateStart(rects: ElementRect[], targetId?: string) {
    this.originElementRects = cloneDeep(rects)
    this.rotationMode = targetId ? WidgetMode.INDEPENDENT : WidgetMode.COMBINED
    if (targetId) {
      const target = this.originElementRects.find(({ id }) => id === targetId)
      if (!target) return
      this.refCenter = this.getRectsCenter([target])
      this.refRotation = target.rotation
      this.refOriginPoint = rotateOriginOnSlide(target)
    } else {
      for (const rect of this.originElementRects) rect.rotateOrigin = { x: 0.5, y: 0.5 }
      this.refCenter = this.getRectsCenter(this.originElementRects)
      this.refRotation = 0
      this.refOriginPoint = this.refCenter
    }
    this.elementService?.fireElementsStartRotate({ elementIds: rects.map(({ id }) => id) })
  }

  alignStart(otherRects: AlignRect[], movingRect: AlignRect) {
    if (!this.alignService) throw new Error('alignService is not defined')
    this.alignService.alignStart('rotate', otherRects, movingRect)
  }

  /** `pagePoint` is counted from the slide's corner, in page pixels. */
  rotate(slidePoint: Point, pagePoint: Point): ElementRect[] {
    this.mouseStartPoint ??= slidePoint
    const bearing = (point: Point) => calRotationDegree(point, this.refOriginPoint)
    const turn = bearing(slidePoint) - bearing(this.mouseStartPoint)
    const angle = this.snap(positiveNormalizeRotateAngle(turn + this.refRotation), pagePoint)
    this.elementService?.fireElementsOnRotating({
      elementIds: this.originElementRects.map(({ id }) => id),
      rotation: angle,
    })
    if (this.rotationMode === WidgetMode.COMBINED)
      return this.updateElementPosAfterRotate(
        this.originElementRects.map((rect) => ({
          ...rect,
          rotation: positiveNormalizeRotateAngle(angle + rect.rotation),
        })),
        angle,
      )
    return this.originElementRects.map((rect) => turnAboutOrigin(rect, angle))
  }

  rotateEnd(elementIds: string[]) {
    this.elementService?.fireElementsFinishRotate({ elementIds })
    this.originElementRects = []
    this.refCenter = { x: 0, y: 0 }
    this.refRotation = 0
    this.mouseStartPoint = undefined
    this.alignService?.alignEnd()
  }

  /** The upright box around the turned elements. */
  getElementsBounding(rects: PositionInfo[]): Rect {
    return unionOfRects(rects.map(getElementRectAfterRotate))
  }

  getRectsCenter(rects: PositionInfo[]): Point {
    return centerOf(this.getElementsBounding(rects))
  }

  /** Moves the elements as one figure turned by `angle`. */
  updateElementPosAfterRotate(rects: ElementRect[], angle: number): ElementRect[] {
    return rects.map((rect) => {
      const origin = this.originElementRects.find(({ id }) => id === rect.id)
      if (!origin) throw new Error('elementOriginData not found')
      const center = rotatePoint(centerOf(origin), angle, this.refCenter)
      return { ...rect, x: center.x - origin.width / 2, y: center.y - origin.height / 2 }
    })
  }

  private snap(angle: number, { x, y }: Point) {
    if (os.isMobile || !this.alignService) return angle
    return this.alignService.updateParameter({ rotation: angle }, { clientX: x, clientY: y }).rotation ?? angle
  }
}

/** The rotate origin stays where it is on the slide. */
function turnAboutOrigin(rect: ElementRect, angle: number): ElementRect {
  const center = centerOf(rect)
  const turned = rotatePoint(center, angle - rect.rotation, rotateOriginOnSlide(rect))
  return { ...rect, x: rect.x + turned.x - center.x, y: rect.y + turned.y - center.y, rotation: angle }
}
