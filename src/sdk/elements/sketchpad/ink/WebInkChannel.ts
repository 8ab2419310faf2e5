import { recordStep } from '../../../editing/history/recordStep'
import type { IDisposable } from '../../../kernel/base/Disposable'
import type { Point } from '../../../kernel/base/PositionInfo'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { IMaskService } from '../../../kernel/ids/IMaskService'
import { SketchpadTool, type ISketchpadService } from '../../../kernel/ids/ISketchpadService'
import type { ISlideService } from '../../../kernel/ids/ISlideService'
import type { InkCursor } from '../erasing/InkCursor'
import { inkPointerEvents, sketchpadEvents } from '../sketchpadEvents'
import type { SketchpadModel } from '../SketchpadModel'
import { getToolType, buildInkStyle } from './buildInkStyle'
import type { InkCanvas } from './InkCanvas'
import type { InkStroke } from './InkStroke'

const ERASER_INTERVAL_MS = 10

interface WebInkChannelOptions {
  canvas: HTMLCanvasElement
  ink: InkCanvas
  cursor: InkCursor
  model: SketchpadModel
  sketchpadService: ISketchpadService
  slideService: ISlideService
}

/** A line, and where on the slide its pointer was last. */
interface PointerLine {
  stroke: InkStroke
  point: Point
}

/**
 * Takes pen and eraser on a canvas. What they do is on the canvas at once, and in the model when the pointer lifts: a
 * line is one undo step. Every finger draws a line of its own, but only one pointer at a time erases.
 */
export class WebInkChannel implements IDisposable {
  /** The pointers that went down on the canvas, with any button. */
  private pressed = new Set<number>()
  private lines = new Map<number, PointerLine>()
  private lastErased = 0

  constructor(private options: WebInkChannelOptions) {
    options.canvas.addEventListener('pointerdown', this.handlePointerDown)
  }

  /** The slide may change under the pen: its lines end where they are. */
  dispose() {
    const { canvas, model } = this.options
    const isSlideKept = serviceAccessor.modelService.isModelExist(model.id)
    for (const [pointerId, { point }] of this.lines) this.endLine(pointerId, point, isSlideKept)
    if (this.pressed.size > 0) sketchpadEvents.stopDraw.fire()
    canvas.removeEventListener('pointerdown', this.handlePointerDown)
    this.listenToPage('removeEventListener')
  }

  /** Takes back the line that is being drawn nearest to that point of the slide. */
  cancelLineAt({ x, y }: Point) {
    const distance = ({ point }: PointerLine) => Math.hypot(point.x - x, point.y - y)
    const [nearest] = [...this.lines].toSorted(([, a], [, b]) => distance(a) - distance(b))
    if (!nearest) return
    const [pointerId, { stroke }] = nearest
    this.lines.delete(pointerId)
    this.options.ink.drop(stroke)
    if (stroke.style.eraserSize) this.putEraserDown(nearest[1].point)
  }

  private listenToPage(action: 'addEventListener' | 'removeEventListener') {
    const page = document.documentElement
    page[action]('pointermove', this.handlePointerMove as EventListener)
    for (const type of ['pointerup', 'pointercancel', 'pointerleave'])
      page[action](type, this.handlePointerUp as EventListener)
  }

  private handlePointerDown = (event: PointerEvent) => {
    const { ink, model, sketchpadService, cursor } = this.options
    if (this.pressed.size === 0) this.listenToPage('addEventListener')
    this.pressed.add(event.pointerId)
    inkPointerEvents.sketchMouseDown.fire(event)
    const isErasing = getToolType(model, sketchpadService) === SketchpadTool.eraser
    if (!isErasing) sketchpadEvents.startDraw.fire()
    const isPlainPress = event.button === 0 && event.buttons <= 1
    if (!isPlainPress || (isErasing && this.lines.size > 0)) return

    const point = this.pointInSlide(event)
    const stroke = ink.begin(buildInkStyle(model, sketchpadService, isErasing))
    this.lines.set(event.pointerId, { stroke, point })
    ink.draw(stroke, point)
    if (!stroke.style.eraserSize) return
    cursor.show(stroke.style.eraserSize)
    cursor.move(point)
    maskService()?.updatePos(point)
  }

  private handlePointerMove = (event: PointerEvent) => {
    const line = this.lines.get(event.pointerId)
    if (!line) return
    if (line.stroke.style.eraserSize) {
      this.eraseAlong(line, event)
      return
    }
    inkPointerEvents.sketchMouseMove.fire(event)
    const samples = event.getCoalescedEvents()
    for (const sample of samples.length > 0 ? samples : [event]) {
      const point = this.pointInSlide(sample)
      // Empty samples of touch screens lie on the edge of a slide that fills the screen.
      if (point.x === 0 || point.y === 0) continue
      line.point = point
      this.options.ink.draw(line.stroke, point)
    }
  }

  private eraseAlong(line: PointerLine, event: PointerEvent) {
    if (event.timeStamp - this.lastErased < ERASER_INTERVAL_MS) return
    this.lastErased = event.timeStamp
    inkPointerEvents.sketchMouseMove.fire(event)
    line.point = this.pointInSlide(event)
    this.options.ink.draw(line.stroke, line.point)
    this.options.cursor.move(line.point)
    maskService()?.updatePos(line.point)
  }

  /** Leaving the page ends a line too, but the pointer is still down. */
  private handlePointerUp = (event: PointerEvent) => {
    const isReleased = event.type !== 'pointerleave' && this.pressed.delete(event.pointerId)
    if (isReleased && this.pressed.size === 0) {
      this.listenToPage('removeEventListener')
      sketchpadEvents.stopDraw.fire()
    }
    if (!this.lines.has(event.pointerId)) return
    inkPointerEvents.sketchMouseUp.fire(event)
    this.endLine(event.pointerId, this.pointInSlide(event))
  }

  private endLine(pointerId: number, point: Point, isKept = true) {
    const { stroke } = this.lines.get(pointerId)!
    this.lines.delete(pointerId)
    this.options.ink.draw(stroke, point, true)
    if (stroke.style.eraserSize) this.putEraserDown(point)
    if (isKept) recordStep(() => this.options.model.ctrlElement.addLine(stroke.toChunk(), stroke.style))
  }

  /** The next wipe begins where it is pressed, and not here. */
  private putEraserDown(point: Point) {
    this.options.cursor.hide()
    maskService()?.resetPos(point)
  }

  private pointInSlide({ pageX, pageY }: PointerEvent) {
    return this.options.slideService.getPointInSlide({ x: pageX, y: pageY })
  }
}

/** What covers masked elements is rubbed away too, where masks are played. */
function maskService() {
  return orvuDepsContainer.isBound(IMaskService) ? orvuDepsContainer.get(IMaskService) : undefined
}
